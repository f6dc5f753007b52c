@echo off
rem Builds the game if something has changed, and starts it.
powershell -NoProfile -ExecutionPolicy Bypass -File "%~dp0tools\windows.ps1" play %*
if %errorlevel%==0 exit /b 0
rem Whoever clicked on this file can read why that failed. Windows ends the command line of a click, and of no other call, with a blank.
if /i "%cmdcmdline:"=%"=="%comspec% /c %~0 " pause
exit /b %errorlevel%
