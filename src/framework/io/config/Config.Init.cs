/*
 * Builds the service addresses out of the application type, build type, game number and hosts.
 * Init copies these values into finished strings, so the settings must be taken over and
 * Deployment loaded before it runs; a later change has no effect on the addresses until Init runs
 * again. GetSite supplies the portal page for Android and iPhone.
 */
namespace lumet.common.cfg;

/// <summary>The addresses of the maker's services, from the hosts that <see cref="Deployment"/> names.</summary>
public partial class Config
{
    private const int SchemeLength = 7;

    public static void Init(string? sourceUrl)
    {
        bool isPhone = APPLI_TYPE is APPLITYPE_ANDROID or APPLITYPE_IPHONE or APPLITYPE_STEAM;
        // The three types above ignore sourceUrl; for the others it is the package address, and
        // null counts as empty.
        string package = isPhone ? $"https://{Deployment.PortalHost}/{Deployment.SecretPath}/gm{PID}/{APPLI_NAME}.jar" : sourceUrl ?? "";
        // Keeps the last slash. Without a slash LastIndexOf gives -1, so the folder is empty and
        // the addresses built on it are relative.
        string folder = package[..(package.LastIndexOf('/') + 1)];
        string root = package.Length > SchemeLength && folder.IndexOf('/', SchemeLength) is var slash and >= 0 ? folder[..slash] + "/" : folder;
        // Android finds its scripts beside the package; the other types climb two folders and
        // enter cgi.
        string cgi = APPLI_TYPE == APPLITYPE_ANDROID ? folder : folder + "../../cgi/";
        string pid = "&pid=" + PID;
        URL_REGIST = cgi + "regist.php?" + pid;
        URL_RANKING = cgi + "ranking.php?" + pid;
        URL_REGIST_SCORE = cgi + "regist_score.php?" + pid;
        URL_GET_SCORE = cgi + "get_score.php?" + pid;
        URL_DATA = folder + "316/";
        URL_SP = folder + "save.php?" + pid;
        URL_PACKAGE = package;
        URL_PHP = folder + "php/";
        URL_SITE = GetSite() ?? root + "?&from=gm" + PID;
        URL_REVIEW = $"https://{Deployment.ReviewHost}/?gid={PID}&action=write-review";
        // An active ActionReplay selects the development account host even when DEBUG is off; the
        // notification host depends on DEBUG alone.
        string account = DEBUG || ActionReplay.IsActive ? Deployment.AccountHostDev : Deployment.AccountHost;
        LUMET_ACOUNT_SERVER = $"https://{account}/web/";
        NUMB_SERVER = $"https://{account}/ncmb/";
        LUMET_NOTIFICATION_SERVER = $"https://{(DEBUG ? Deployment.NotificationHostDev : Deployment.NotificationHost)}/android/notification/cgi/";
        // Only switches these on: for other builds the values taken over earlier stay.
        if (BUILD_TYPE == BUILDTYPE_HATCH) GUI_INPUTPANEL = GUI_DIALOG = FORM_LANGUAGESELECT = true;
    }

    /// <summary>
    /// An Amazon build for Android in a package that isn't Japanese gets the path
    /// /android/amazon/en/. The iPhone address leaves the store out, and null lets Init fall back
    /// to the root.
    /// </summary>
    private static string? GetSite()
    {
        string edition = Language.JapanesePackage() ? "" : "en/";
        string store = BUILD_TYPE switch { BUILDTYPE_AMAZON => "amazon/", BUILDTYPE_AU => "au/", _ => "" };
        return APPLI_TYPE switch
        {
            APPLITYPE_ANDROID => $"https://{Deployment.PortalHost}/android/{store}{edition}?pid={PID}&from=on50",
            APPLITYPE_IPHONE => $"https://{Deployment.PortalHost}/iphone/{edition}?pid={PID}&from=on50",
            _ => null,
        };
    }

    /// <summary>Whether an address has a host. Without one it leads nowhere.</summary>
    public static bool HasHost(string? url) => Uri.TryCreate(url, UriKind.Absolute, out var uri) && uri.Host.Length > 0;
}
