@echo off
rem Makes what players download, in artifacts/release: for every system, or for those that are named, such as windows-x64.
cd /d "%~dp0.."
dotnet run -c Release --project tools/release -- %*
