@echo off
rem Builds the game if something has changed, and starts it. Whoever clicked on this file can read why that failed.
powershell -NoProfile -ExecutionPolicy Bypass -File "%~dp0tools\windows.ps1" play %* || (pause & exit /b 1)
