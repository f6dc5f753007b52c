namespace lumet.tarn.util;

// A few lines that outlive the run, for people who look into a fault that can't be watched.
public static partial class Log
{
    public const string PREF_LOG = "@PREF_LOG";
}
