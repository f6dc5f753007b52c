@echo off
rem Runs all tests. "test ShopTests" runs those of one class or name; words that begin with "-" go to dotnet test.
cd /d "%~dp0"
set first=%~1
set filter=
if not "%first%"=="" if not "%first:~0,1%"=="-" set filter=--filter
dotnet test velmoria.slnx -c Release --nologo -v q --logger "console;verbosity=minimal" %filter% %*
