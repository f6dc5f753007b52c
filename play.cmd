@echo off
rem Builds the game and starts it.
cd /d "%~dp0"
dotnet build src\desktop -c Release --nologo -v q || exit /b 1
dotnet src\desktop\bin\Release\net10.0\velmoria.dll %*
