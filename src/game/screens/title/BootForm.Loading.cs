using System.Globalization;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using analytics;
using game.friend;
using lumet.tarn.io;
using lumet.tarn.system;
using system;
using system.form;

namespace form;

// Loading: first what the title and the rules need, then, when the player starts, all pictures of the realm.
public sealed partial class BootForm
{
    private const int M3dVersion = 3;
    private const int KeyRepeat = 10, KeyDouble = 4;
    private const int Loaders = 4;
    private const int AtlasSize = 512;
    private const long BackupMs = 259_200_000, BackupMsJapanese = 172_800_000;
    /// <summary>Pictures that nobody has seen for so long give their textures back.</summary>
    private const int UnseenFrames = 10;
    private const string Archive = "load.dat", AtlasArchive = "image_atlas.dat", AtlasList = "scr.inf";

    private static readonly int[] firstSets_ = [AppData.RSRES_COM, AppData.RSRES_COM2, AppData.RSRES_GAME, AppData.RSRES_EVENT];

    /// <summary>The largest sets come first: if one of them began last, the player would wait for it alone.</summary>
    private static readonly int[] gameSets_ =
    [
        AppData.RSRES_SOUND, AppData.RSRES_GAME2, AppData.RSRES_BUILDING, AppData.RSRES_FURNITURE, AppData.RSRES_WALL, AppData.RSRES_NATURE,
        AppData.RSRES_CHIP, AppData.RSRES_BODY, AppData.RSRES_SHADOW, AppData.RSRES_HAND, AppData.RSRES_SHOES, AppData.RSRES_FOOT, AppData.RSRES_EYE,
        AppData.RSRES_MOUTH, AppData.RSRES_BODY_EX, AppData.RSRES_CHARA, AppData.RSRES_MATERIAL, AppData.RSRES_GAUGE, AppData.RSRES_NUM,
        AppData.RSRES_FACE, AppData.RSRES_WEAPON, AppData.RSRES_FUKIDASHI, AppData.RSRES_VEHICLE, AppData.RSRES_EFFECT, AppData.RSRES_GADGET,
        AppData.RSRES_MONSTER,
    ];

    /// <summary>The sets whose pictures may live in atlases.</summary>
    private static readonly int[] atlasSets_ =
    [
        AppData.RSRES_CHIP, AppData.RSRES_BODY, AppData.RSRES_BODY_EX, AppData.RSRES_HAND, AppData.RSRES_FOOT, AppData.RSRES_SHOES, AppData.RSRES_SHADOW,
        AppData.RSRES_NATURE, AppData.RSRES_GAME, AppData.RSRES_WALL, AppData.RSRES_COM, AppData.RSRES_BUILDING, AppData.RSRES_FURNITURE,
        AppData.RSRES_NUM, AppData.RSRES_GAME2, AppData.RSRES_MATERIAL,
    ];

    private ResourceManager? resLoad_, resTitle_;
    private Task? loading_;
    /// <summary>All pictures of the realm are there.</summary>
    private bool areSetsLoaded_;
    private int loadMax_, loadCnt_;
    private string error_ = "";
    private Exception? e_;
    /// <summary>The mode of the screen is set only once: later the player has perhaps chosen another one by key.</summary>
    private bool isScreenSet_;
    private bool errorShown_;

    /// <summary>For tests, which wait here until the loading thread has ended. It may end with a failure where the test has ended the game.</summary>
    internal void AwaitLoading()
    {
        if (loading_ != null) Task.WaitAny(loading_);
    }

    public override bool Init()
    {
        base.Init();
        LoadSystemSave();
        if (!isScreenSet_) apdat_.ApplyScreenMode();
        isScreenSet_ = true;
        RememberTimeZone();
        StartService();
        canvas_.SetKeyRepeatInterval(KeyRepeat);
        canvas_.SetKeyDoubleInterval(KeyDouble);
        Graphics.SetOutlineQuality(1);
        Graphics.SetOutlineWidth(0.5f);
        // While the sets load, each picture has a texture of its own.
        ImageAtlasManager.GetInstance().SetEnable(false);
        LoadResources();
        isBackupTried_ &= mapFailure_ != null;
        areSetsLoaded_ = false;

        selMenu_ = frame_ = frame2_ = loop_ = loadMax_ = loadCnt_ = 0;
        (darkAlpha_, logoY_, menuY_) = (Dark, LogoAbove, 0);
        (error_, e_) = ("", null);
        name_ = ext.util.Define.DEFAULT_KING_NAME[gender_];
        gender_ = 0;
        ResetClouds();
        offscreen_ ??= Offscreen.CreateOffscreen(DynamicRender, staticRender: null, GetLayoutMethod, 0, 1);
        SetBlur(Blur);
        ChangeState(STATE_BOOT);
        Config.ADMOB_ENABLE = false;
        SetVolume(SoundPlayer.TYPE_BGM, apdat_.sysSave.ints![AppData.SYSSAVEI_BGM_LEVEL]);
        SetVolume(SoundPlayer.TYPE_SE, apdat_.sysSave.ints[AppData.SYSSAVEI_SE_LEVEL]);
        loading_ = Task.Run(Run);
        return true;
    }

    /// <summary>Starts the game's client of its server. Without a server's address the game stays offline.</summary>
    private void StartService()
    {
        byte[]?[] blocks = apdat_.sysSave.bins!;
        GameFriendManager.GetInstance().Read(blocks[AppData.SYSSAVEB_GAME_FRIENDS]);
        if (Deployment.GameHost == "") LumetBase.SetOfflineMode(true);
        try
        {
            LumetService.GetInstance()
                .Init(AppData.APPLI_VERSION, Deployment.GameHostDev, Deployment.GameHost, blocks[AppData.SYSSAVEB_LUMET_SERVICE], LumetBase.NETLEVEL_HIGH);
        }
        catch (IOException e)
        {
            Log.Error("The start isn't counted: nothing can be saved.", e);
        }
        if (!LumetBase.OfflineMode) LumetService.GetInstance().SetBackupMethod(BackupMethod, Language.Japanese() ? BackupMsJapanese : BackupMs);
    }

    /// <summary>Loads the picture that turns while the game is loading, and the title's own set of pictures.</summary>
    private void LoadResources()
    {
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, Archive) is { } archive)
        {
            resLoad_ = new ResourceManager();
            resLoad_.Load(archive, M3dVersion);
        }
        if (RecordStore.ReadRecord(AppData.RS_RESOURCE, AppData.RSRES_TITLE) is not { } title) return;
        resTitle_ = new ResourceManager();
        resTitle_.Load(title, M3dVersion);
    }

    /// <summary>Loads on a thread of its own, while the title shows its frames.</summary>
    private void Run()
    {
        try
        {
            int[] ints = apdat_.sysSave.ints!;
            ints[AppData.SYSSAVEI_VER] = Math.Max(ints[AppData.SYSSAVEI_VER], AppData.APPLI_VERSION);
            state_ = STATE_LOAD;
            LoadInSomeLanguage();
            if (!StartServer()) return;
            NewsForm.GetInstance().GetNewsData();
            apdat_.SaveSettings();
            AnalyticsSender.RetrySendInstallReferrer();
            app_.RunOnUiThread((Action)OnLoaded, wait: true);
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    private bool StartServer()
    {
        try
        {
            LumetService.GetInstance().Start();
            return true;
        }
        catch (Exception e)
        {
            Log.Error(e);
            (e_, error_) = (e, Http.GetErrorText() is { Length: > 0 } text ? text : LT("読み込みに失敗しました。"));
            state_ = STATE_ERROR;
            return false;
        }
    }

    private void OnLoaded()
    {
        InitDecoObject();
        ChangeState(STATE_BLUR_OUT);
    }

    private void Fail(Exception e)
    {
        // The player has closed the game meanwhile.
        if (e is java.lang.ThreadStopException) return;
        Log.Error(e);
        apdat_.ResourceReDownload();
        e_ = e;
        error_ = Main.DescribeLoadingFailure(e);
        state_ = STATE_ERROR;
    }

    /// <summary>If a language pack breaks the game's tables, they're loaded without it: nobody is locked out by the words of a translator.</summary>
    private void LoadInSomeLanguage()
    {
        try
        {
            Load();
        }
        catch (Exception e) when (e is not java.lang.ThreadStopException)
        {
            if (app_.RunOnUiThread(() => (object)Language.LetGoOfPack(), wait: true) is not true) throw;
            Log.Info("The language pack breaks the game's tables.", e);
            Load();
        }
    }

    private void Load()
    {
        apdat_.imageAnimationInfos = [];
        (loadCnt_, loadMax_) = (0, firstSets_.Length + Data.num + 1);
        LoadFirstSounds();
        Interlocked.Increment(ref loadCnt_);
        LoadSets(firstSets_);
        byte[] tables = RecordStore.ReadRecord(AppData.RS_RESOURCE, AppData.RSRES_XLS) ?? throw new FileNotFoundException("xls");
        Data.GetInstance().Load(tables, ref loadCnt_);
        app_.RunOnUiThread(
            (Action)(() =>
            {
                Graphics.SetAutoTextLayout(true);
                TextPictures.Register(apdat_);
                Graphics.SetImageExpand(0);
                Image.SetSourceImageValidateFrames(UnseenFrames);
            }),
            wait: true);
    }

    /// <summary>The title's music, the click, and the sound for a name that is too long.</summary>
    private void LoadFirstSounds()
    {
        var sounds = new ResourceManager(sndList: "snd_first.inf");
        sounds.Load(ResourceIds.RSFILENAMESS[1][AppData.RSRES_SOUND], M3dVersion);
        if (sounds.sound.Length > Sounds.SeClickLow)
        {
            sounds.sound[Sounds.Title]?.SetSoundType(SoundPlayer.TYPE_BGM);
            sounds.sound[Sounds.Title]?.SetLoop(-1);
            sounds.sound[Sounds.SeBu]?.SetSoundType(SoundPlayer.TYPE_SE);
            sounds.sound[Sounds.SeClickLow]?.SetSoundType(SoundPlayer.TYPE_SE);
        }
        apdat_.TakeSounds(sounds);
    }

    /// <summary>Loads several sets of pictures at a time. If one fails, the error is thrown when the others that have begun are done.</summary>
    private void LoadSets(int[] ids)
    {
        try
        {
            Parallel.ForEach(ids, new ParallelOptions { MaxDegreeOfParallelism = Loaders }, id =>
            {
                apdat_.LoadResource(id);
                Interlocked.Increment(ref loadCnt_);
            });
        }
        catch (AggregateException e)
        {
            throw e.Flatten().InnerExceptions.First();
        }
    }

    private void Load2()
    {
        (loadCnt_, loadMax_) = (0, gameSets_.Length);
        loading_ = Task.Run(() =>
        {
            try
            {
                LoadSets(gameSets_);
            }
            catch (Exception e)
            {
                Fail(e);
            }
        });
    }

    /// <summary>Each line of the list names an atlas, and the file that tells how its pictures were packed before.</summary>
    private void BuildAtlases()
    {
        ChangeState(STATE_ATLAS);
        loadCnt_ = loadMax_ = 0;
        loading_ = Task.Run(() =>
        {
            try
            {
                if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, AtlasArchive) is not { } data) return;
                using var archive = new JarInflater(data);
                string[] lines = GetText(archive, AtlasList)?.Split('\n', StringSplitOptions.RemoveEmptyEntries) ?? [];
                loadMax_ = lines.Length;
                ImageAtlasManager.GetInstance().SetEnable(true);
                foreach (string line in lines)
                {
                    string[] fields = line.Trim().Split('\t');
                    int id = int.Parse(fields[0], CultureInfo.InvariantCulture);
                    Image[] images = [.. from set in atlasSets_ from image in apdat_.GetResourceManager(set)?.img
                        ?? [] where image?.ImageAtlasId == id select image];
                    if (images.Length > 0) ImageAtlasManager.GetInstance().ImageToAtlas(id, AtlasSize, images, GetText(archive, fields[1]));
                    loadCnt_++;
                }
            }
            catch (Exception e)
            {
                // Without atlases the game only draws more slowly.
                Log.Error(e);
            }
        });

        static string? GetText(JarInflater archive, string file) => archive.GetData(file) is { } text ? Encoding.UTF8.GetString(text) : null;
    }

    /// <summary>Called when the loading takes so long that it has probably got stuck.</summary>
    private void AskForRestart()
    {
        if (errorShown_) return;
        errorShown_ = true;
        var dialog = new Dialog(Dialog.DIALOG_INFO, LT("確認"));
        dialog.SetText(LT("アプリの再起動をお願いします"));
        dialog.Show(_ => formMan_.RemoveAllForms());
    }

    /// <summary>
    /// Tells why the game couldn't be loaded, and then ends it. Players who hold # while they close the message get to the support instead.
    /// </summary>
    private void ShowError()
    {
        if (errorShown_)
        {
            // The player has read the error in the game's own dialog, and closed it.
            if (dialog_ != null) EndAfterError();
            return;
        }
        errorShown_ = true;
        // The game's own dialog needs these resource sets. Without them the framework's dialog shows the error.
        if (apdat_ is { resCom_: not null, resCom2_: not null, resGame_: not null } && Push(error_, LT("了解"))) return;
        bool isMember = Http.GetErrorCode() != Http.HTTP_NOMYMENU;
        var dialog = new Dialog(isMember ? Dialog.DIALOG_INFO : Dialog.DIALOG_YESNO, LT("ｴﾗｰ"));
        dialog.SetText(error_);
        dialog.Show(answer =>
        {
            if (!isMember && answer == Dialog.BUTTON_YES) Canvas.OpenBrowser(Config.URL_SITE);
            EndAfterError();
        });
    }

    private void EndAfterError()
    {
        errorShown_ = false;
        dialog_ = null;
        if (e_ != null) apdat_.AddErrorLog("e:" + e_ + "\n");
        if (e_ != null && SpForm.IsAvailable && canvas_.CheckKeyState(Canvas.KEY_POUND)) SpForm.Show(e_);
        else formMan_.RemoveAllForms();
    }
}
