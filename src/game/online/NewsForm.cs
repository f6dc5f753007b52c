/*
 * Fetches the list of news and the pictures it names, keeps them on the device and hands them to
 * the banner. GetNewsData does the work: it takes the list from the server or else from the
 * device, parses it, collects the pictures and publishes the entries last. The getters each give
 * one column of these entries, so an index means the same news in all of them and in the pictures.
 */
using System.Text;
using lumet.tarn.io;
using lumet.tarn.system;

namespace system.form;

/// <summary>News with their banners. They stay on the device, so that they still show when the server can't be reached. This form never opens.</summary>
public sealed class NewsForm() : MyFormBase(FORMID_NEWS)
{
    public const int FORMID_NEWS = 913;
    public const int IMG_NAME = 0, INTRO = 1, BNR_INTRO = 2, URL = 3;
    public const string PRE_DIR = "news/", FILE_NAME = "news.bin";
    public const char DELIMITER = '#';

    private const int Columns = 4;
    private const string List = "com/cgi/getCommonNews.php?lang=<0>&platform=0&gid=<1>", Pictures = "com/news/android/res/getImgData.php?img=";

    private static NewsForm? news_;

    /// <summary>
    /// Replaced as a whole, never changed in place. It's volatile and set after the pictures, so a
    /// thread that sees the first entries sees their pictures, too.
    /// </summary>
    private volatile string[][] entries_ = [];
    private Image?[] bnrImgList_ = [];
    /// <summary>The list of news as the server sends it.</summary>
    private byte[]? byteDataList_;

    public static NewsForm GetInstance() => news_ ??= new NewsForm();

    /// <summary>Forgets the news, for tests.</summary>
    internal static void Forget() => news_ = null;

    public override string ToString() => nameof(NewsForm);

    public Image?[] GetBnrImgList() => bnrImgList_;
    public string[] GetIntroList() => GetDataFromList(INTRO);
    public string[] GetBnrIntroList() => GetDataFromList(BNR_INTRO);
    public string[] GetUrlList() => GetDataFromList(URL);
    public bool isNewsActive() => entries_.Length > 0;

    private string[] GetDataFromList(int column) => Array.ConvertAll(entries_, entry => entry[column]);

    /// <summary>Asks the server, or takes what it sent last. Whatever goes wrong, there are just no news.</summary>
    public void GetNewsData()
    {
        try
        {
            bool isNew = GetNewsDataFrmSrv();
            if (!isNew && !GetNewsDataFrmDevice()) return;
            string[][] entries = Parse(byteDataList_!);
            // A picture on the device is used before the server is asked, and it's found by name
            // alone: a changed picture needs a new name to be fetched.
            byte[]?[] files = Array.ConvertAll(entries, entry => GetPreferences(entry[IMG_NAME]) ?? GetImgDataFrmSrv(entry[IMG_NAME]));
            // One missing picture drops the whole new list, and the entries from before stay. A
            // list without any valid entry passes, though, and leaves the news inactive.
            if (files.Any(file => file == null)) return;
            bnrImgList_ = Array.ConvertAll(files, Image.LoadReceived);
            if (isNew) SetNewsDataToDevice(entries, files);
            entries_ = entries;
        }
        catch (Exception e)
        {
            Log.Info("There are no news.", e);
        }
    }

    /// <summary>Entries that lack a column are left out, and those whose picture is no plain file name.</summary>
    internal static string[][] Parse(byte[] list) =>
    [
        .. from entry in Encoding.UTF8.GetString(list).TrimStart('\uFEFF').Split('|')
           let columns = entry.Trim().Split(DELIMITER)
           where columns.Length >= Columns && IsFileName(columns[IMG_NAME])
           select columns,
    ];

    /// <summary>
    /// The name becomes part of a storage path and of a web address, so separators and a leading
    /// dot are refused. The list's own name is refused as well, or a picture would be written over
    /// the list.
    /// </summary>
    private static bool IsFileName(string name) =>
        name != "" && name[0] != '.' && name != FILE_NAME && name.All(c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-' or '.');

    private bool GetNewsDataFrmSrv() => (byteDataList_ = GetNewsDataListFrmSrv()) != null;

    private bool GetNewsDataFrmDevice() => (byteDataList_ = GetPreferences(FILE_NAME)) != null;

    /// <summary>
    /// Needs bnrImgList_ to be filled from the same files, index by index: only bytes that gave a
    /// picture are stored. The list is written after them.
    /// </summary>
    private void SetNewsDataToDevice(string[][] entries, byte[]?[] files)
    {
        for (int i = 0; i < files.Length; i++)
            if (bnrImgList_[i] != null) PutPreferences(entries[i][IMG_NAME], files[i]!);
        PutPreferences(FILE_NAME, byteDataList_!);
    }

    /// <summary>
    /// A code such as zh-TW goes to the server as zhTW.
    /// </summary>
    private static string GetLangCodeByNews() => Language.GetLanguageCode().Replace("-", "");

    /// <summary>
    /// Null stands for offline mode, no server, an empty reply and a failure alike; GetNewsData
    /// then turns to the device.
    /// </summary>
    private static byte[]? GetNewsDataListFrmSrv()
    {
        if (LumetBase.OfflineMode || LumetBase.GetInstance().GetCommonServer() == "") return null;
        try
        {
            string script = List.Replace("<0>", GetLangCodeByNews()).Replace("<1>", Config.PID.ToString());
            return LumetBase.Connect(LumetBase.GetInstance().GetCommonServer() + script) is { Length: > 0 } list ? list : null;
        }
        catch (Exception e)
        {
            Log.Info("サーバ取得に失敗したため、端末からお知らせ情報を復帰します。", e);
            return null;
        }
    }

    private static byte[]? GetImgDataFrmSrv(string name)
    {
        if (LumetBase.OfflineMode || LumetBase.GetInstance().GetCommonServer() == "") return null;
        try
        {
            return Http.Connect(LumetBase.GetInstance().GetCommonServer() + Pictures + name, null, check: false) is { Length: > 0 } file ? file : null;
        }
        catch (Exception e)
        {
            Log.Info("バナー画像の取得に失敗しました。", e);
            return null;
        }
    }

    private static void PutPreferences(string key, byte[] data) => Storage.Write(Storage.MEDIA_DATAFOLDER, security: true, PRE_DIR + key, data);

    /// <summary>
    /// An empty record counts as none, so that the caller goes on to ask the server.
    /// </summary>
    private static byte[]? GetPreferences(string key) =>
        Storage.Read(Storage.MEDIA_DATAFOLDER, security: true, PRE_DIR + key) is { Length: > 0 } data ? data : null;
}
