using lumet.tarn.native;

namespace lumet.tarn.system;

/// <summary>The maker's club, a program of its own on phones.</summary>
public static class LumetClub
{
    public const string APP_NAME = "ルメットクラブ";

    public static string PACKAGE_NAME => Deployment.ClubPackage;
    /// <summary>The address of the page about the maker's club. While it's empty, nothing opens.</summary>
    public static string SITE_URL => Language.Japanese() ? Deployment.ClubPage : Deployment.ClubPageEnglish;

    // Offered, but not used by this game.

    public static bool FinishActivity() => LumetPlugin.CloseLumetClub();
    public static string CLASS_NAME => PACKAGE_NAME + ".Main";
    public static string LOBI_CLASS_NAME => PACKAGE_NAME + ".LobiMain";
}
