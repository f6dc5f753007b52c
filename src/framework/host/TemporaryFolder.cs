namespace lumet.host;

/// <summary>A folder for this run alone, gone when the program ends.</summary>
public static class TemporaryFolder
{
    public static string Create()
    {
        string folder = Directory.CreateTempSubdirectory("velmoria").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Delete(folder);
        return folder;
    }

    private static void Delete(string folder)
    {
        try
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A worker still writes there. An exception would count as a crash of the program.
        }
    }
}
