# What play and test do, for Windows: play.cmd and test.cmd hand their words over to it.
Set-Location -LiteralPath (Split-Path $PSScriptRoot)
# As they were typed: $args takes "-a:b" apart.
$line = [Environment]::GetCommandLineArgs()
$what, $words = $line | Select-Object -Skip ([Array]::IndexOf($line, '-File') + 2)
$words = @($words | Where-Object { $_ })

if (-not (Get-Command dotnet -ErrorAction Ignore)) { 'Please install the .NET 10 SDK first.'; exit 1 }

# A program is built anew when one of its files has changed. The list of them is as old as the build.
function Get-Changes($list, $folders, $files) {
    $all = @(Get-ChildItem $folders -Recurse -File) + @(Get-ChildItem $files -File) | Where-Object {
        $_.FullName.Substring($PWD.ProviderPath.Length) -notmatch '[\\/](bin|obj)[\\/]'
    }
    $names = $all.FullName -join "`n"
    $built = Get-Item $list -ErrorAction Ignore
    if (-not $built -or $names -ne "$(Get-Content $list -Raw -Encoding UTF8)".Trim() -or ($all.LastWriteTimeUtc -gt $built.LastWriteTimeUtc)) { $names }
}

function Start-Game {
    $program = 'artifacts/velmoria'
    $built = "$program/built"
    if ($names = Get-Changes $built ('src', 'content', 'tools/content') '*.props') {
        if (Test-Path $built) { 'Building what has changed.' } else { 'Building the game and its pictures. The first time takes a minute or two.' }
        New-Item $program -ItemType Directory -Force | Out-Null
        Set-Content "$built.next" $names -Encoding UTF8
        $publish = 'publish', 'src/desktop', '-c', 'Release', '-o', $program, '--nologo', '-v', 'q', '-clp:ErrorsOnly'
        # Compiled ahead it starts sooner. That needs a package which not every machine gets.
        dotnet @publish '-p:PublishReadyToRun=true' | Out-Null
        if ($LASTEXITCODE) { $log = dotnet @publish }
        if ($LASTEXITCODE) { $log; exit 1 }
        Move-Item "$built.next" $built -Force
    }
    dotnet "$program/velmoria.dll" @words
    exit $LASTEXITCODE
}

function Build-Tests($solution, $name) {
    $folders, $files = ('src', 'content', 'tests', 'tools', 'benchmarks'), ('*.props', 'velmoria.slnx')
    $built = "artifacts/built/$name"
    if (-not (Get-Changes artifacts/built/all $folders $files) -or -not ($names = Get-Changes $built $folders $files)) { return }
    Write-Host 'Building the tests.'
    New-Item artifacts/built -ItemType Directory -Force | Out-Null
    Set-Content "$built.next" $names -Encoding UTF8
    dotnet build $solution -c Release --nologo -v q '-clp:ErrorsOnly' | Out-Host
    if ($LASTEXITCODE) { exit 1 }
    Move-Item "$built.next" $built -Force
}

function Get-TestWords($project, $part, $more) {
    'test', "tests/$project/bin/Release/net10.0/$project.tests.dll", '--nologo', '--logger', 'console;verbosity=minimal',
    '--logger', 'trx', '--results-directory', "artifacts/tests/$part", '--blame-hang-timeout', '15m', '--blame-hang-dump-type', 'none'
    $more
}

# Whoever is ended from outside leaves a list of its tests, or results without a test, or none at all.
function Test-Early($part) {
    $files = @(Get-ChildItem "artifacts/tests/$part" -Recurse -File -ErrorAction Ignore)
    $files.Name -like 'Sequence_*' -or -not ($files | Where-Object Name -like *.trx | Select-String 'Counters total="[1-9]' -List)
}

# The last lines: what a program has found before it was ended looks like a pass.
function Complete-Tests($failed) {
    $failed | Where-Object { Test-Early $_ } | ForEach-Object { "NOT ALL TESTS RAN: ""$_"" was ended before its tests were done. Perhaps memory ran out." }
    exit [int]($failed.Count -gt 0)
}

# The same as ./test does, which tells why.
function Start-Tests {
    $env:SDL_AUDIODRIVER = 'dummy'
    $env:VSTEST_CONNECTION_TIMEOUT, $env:VSTEST_TESTHOST_SHUTDOWN_TIMEOUT = '600', '10000'
    $env:DOTNET_gcConcurrent, $env:DOTNET_GCgen0size, $env:DOTNET_GCConserveMemory = '0', '0x1000000', '5'
    $failed = @()
    if ($words -and $words[0] -eq 'build') { Build-Tests velmoria.slnx all; exit 0 }
    if ($words -and $words[0] -notlike '-*') {
        $name, $more = $words
        $files = Get-ChildItem tests -Recurse -Filter *.cs | Select-String "\b(class|void|Task) $([Regex]::Escape($name))\b" -CaseSensitive -List
        if (-not $files) { "No test is called $name."; exit 1 }
        foreach ($project in $files | ForEach-Object { ($_.Path.Substring($PWD.ProviderPath.Length + 1) -split '[\\/]')[1] } | Sort-Object -Unique) {
            Build-Tests "tests/$project" $project
            $part = "$name.$project"
            Remove-Item "artifacts/tests/$part" -Recurse -Force -ErrorAction Ignore
            $test = Get-TestWords $project $part (@('--filter', $name) + $more)
            dotnet @test
            if ($LASTEXITCODE) { $failed += $part }
        }
        Complete-Tests $failed
    }

    Build-Tests velmoria.slnx all
    Remove-Item artifacts/tests -Recurse -Force -ErrorAction Ignore
    if ($words) {
        foreach ($project in 'content', 'desktop', 'framework', 'game') {
            $test = Get-TestWords $project $project $words
            dotnet @test
            if ($LASTEXITCODE) { $failed += $project }
        }
        Complete-Tests $failed
    }
    'Running all tests, which takes some minutes.'
    $parts = [ordered]@{}
    $others = @()
    foreach ($line in Get-Content tests/game/programs.txt) {
        $names = -split $line
        $parts["game$($parts.Count + 1)"] = ($names | ForEach-Object { "FullyQualifiedName~.$_" }) -join '|'
        $others += $names | ForEach-Object { "FullyQualifiedName!~.$_" }
    }
    $parts['game'] = $others -join '&'
    $running = [ordered]@{}
    foreach ($part in @($parts.Keys) + ('content', 'desktop', 'framework')) {
        $test = if ($parts.Contains($part)) { Get-TestWords game $part ('--filter', $parts[$part]) } else { Get-TestWords $part $part }
        $program = Start-Process dotnet ($test | Where-Object { $_ } | ForEach-Object { "`"$_`"" }) -WorkingDirectory $PWD.ProviderPath -NoNewWindow -PassThru
        # Or its exit code is forgotten.
        $null = $program.Handle
        $running[$part] = $program
    }
    foreach ($part in $running.Keys) {
        $running[$part].WaitForExit()
        if ($running[$part].ExitCode) { $failed += $part }
    }
    Complete-Tests $failed
}

if ($what -eq 'play') { Start-Game } else { Start-Tests }
