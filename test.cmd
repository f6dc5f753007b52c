@echo off
rem Runs all tests. Words given go to dotnet test.
cd /d "%~dp0"
dotnet test velmoria.slnx --nologo -v q --logger "console;verbosity=minimal" %*
