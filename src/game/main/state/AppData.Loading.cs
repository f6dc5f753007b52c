using lumet.tarn.io;

namespace main;

// Loading the resource sets, and the pictures that move by themselves.
public sealed partial class AppData
{
    private const int M3dVersion = 3;
    private const int Endless = -1;
    private const int SYSSAVE_FLAG_RES_DOWNLOADED = 1;

    private readonly object resSoundLock_ = new();
    private readonly object imageAnimationLock_ = new();
    private Dictionary<ResourceManager, int[][]>? imageAnimationInfos_;

    /// <summary>For each picture of a set: how it moves, and since when, in frames. Null while the game is starting.</summary>
    public Dictionary<ResourceManager, int[][]>? imageAnimationInfos { get => imageAnimationInfos_; set => imageAnimationInfos_ = value; }

    /// <summary>Replaces a set by what its archive holds.</summary>
    public void LoadResource(int rsId)
    {
        if (rsId == RSRES_SOUND)
        {
            LoadSoundResource();
            return;
        }
        RemoveImageAnimation(rsId);
        GetResourceManager(rsId)?.Dispose();
        var res = new ResourceManager();
        res.Load(RecordStore.ReadRecord(RS_RESOURCE, rsId) ?? throw new FileNotFoundException(ResourceIds.RSFILENAMESS[1][rsId]), M3dVersion);
        SetRecourceManager(rsId, res);
        AddImageAnimation(rsId);
    }

    public void LoadSoundResource()
    {
        lock (resSoundLock_)
        {
            var sounds = new ResourceManager();
            sounds.Load(ResourceIds.RSFILENAMESS[1][RSRES_SOUND], M3dVersion);
            TakeSounds(sounds);
        }
        IApplication.GetCurrentApp()?.RunOnUiThread(MarkSounds, wait: false);
    }

    /// <summary>Replaces the set of sounds by another one. Sounds that were loaded already are kept, so the tune that plays goes on.</summary>
    public void TakeSounds(ResourceManager sounds)
    {
        ResourceManager? old = resSound_;
        SoundBase?[] left = [.. old?.sound ?? []];
        for (int id = 0; id < Math.Min(left.Length, sounds.sound.Length); id++)
            if (left[id] != null) (left[id], sounds.sound[id]) = (sounds.sound[id], left[id]);
        resSound_ = sounds;
        if (old == null) return;
        old.sound = left;
        old.Dispose();
    }

    private void MarkSounds()
    {
        foreach (int id in BGM)
            if (GetSound(id) is { } music)
            {
                music.SetSoundType(SoundPlayer.TYPE_BGM);
                music.SetLoop(Endless);
            }
        foreach (int id in SE) GetSound(id)?.SetSoundType(SoundPlayer.TYPE_SE);
    }

    public void AddImageAnimation(int resId)
    {
        if (GetResourceManager(resId) is not { } res) return;
        lock (imageAnimationLock_)
        {
            // A new table each time: the screen draws from the old one meanwhile.
            if (imageAnimationInfos_ is { } infos && !infos.ContainsKey(res)) imageAnimationInfos_ = new(infos) { [res] = res.LoadImageAnimationInfos() };
        }
    }

    public void RemoveImageAnimation(int resId)
    {
        if (GetResourceManager(resId) is not { } res) return;
        lock (imageAnimationLock_)
        {
            if (imageAnimationInfos_ is not { } infos || !infos.ContainsKey(res)) return;
            var rest = new Dictionary<ResourceManager, int[][]>(infos);
            rest.Remove(res);
            imageAnimationInfos_ = rest;
        }
    }

    public void ResetImageAnimation()
    {
        lock (imageAnimationLock_)
        {
            if (imageAnimationInfos_ == null) return;
            foreach (int[][] infos in imageAnimationInfos_.Values)
                foreach (int[] info in infos) info[1] = 0;
        }
    }

    public void UpdateImageAnimations()
    {
        if (imageAnimationInfos_ == null) return;
        foreach (int[][] infos in imageAnimationInfos_.Values)
            foreach (int[] info in infos) info[1]++;
    }

    /// <summary>The next start looks at all archives again. They come with the game, so none is removed.</summary>
    public void ResourceReDownload()
    {
        if (Config.APPLI_TYPE == 1) return;
        sysSave.ints![SYSSAVEI_FLAG] &= ~SYSSAVE_FLAG_RES_DOWNLOADED;
        sysSave.ints![SYSSAVEI_DLCNT] = 0;
    }
}
