@echo off
rem Runs all tests. "test ShopTests" runs those of one class or name; words that begin with "-" go to dotnet test.
powershell -NoProfile -ExecutionPolicy Bypass -File "%~dp0tools\windows.ps1" test %*
