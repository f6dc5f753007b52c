using model.battle;
using model.conquest;

namespace form;

/// <summary>A battle in a world of its own. The realm waits meanwhile.</summary>
public sealed partial class BattleForm : FightForm
{
    private const int Columns = 8, Rows = 16, ChipWidth = 48, ChipHeight = 24, STEP = 24, AreaSize = 16;
    private const int BlurFrames = 4;
    private const int HighSpeedPasses = 3;
    /// <summary>Steps of taking a picture, one in each frame.</summary>
    private const int Redrawing = 0, Taking = 2;

    /// <summary>Whether the last battle was in the arena, and whether it was against a special boss.</summary>
    public static bool isPvP_, isGuerrilla_;

    private readonly BossConquest? conquest_;
    private readonly TeamMember[] members_;
    private int frame_, blurFrame_ = -1;
    private int captureStep_;
    private bool isCapturing_;

    public readonly World world_;
    public BattleSystem battleSystem_ = null!;

    /// <summary>The select key first goes to what helps the fighters, not to the retreat.</summary>
    public override long FirstTouch => battleSystem_?.FirstHelp ?? base.FirstTouch;

    private BattleForm(World world, TeamMember own, TeamMember opponent, BossConquest? conquest) : base(AppData.FORMID_BATTLE)
    {
        world_ = world;
        members_ = [own, opponent];
        conquest_ = conquest;
    }

    public static BattleForm CreatePvPBattle(World world, Entity ownLeader, Entity[] ownEntities, Entity opponentLeader, Entity[] opponentEntities)
    {
        (isPvP_, isGuerrilla_) = (true, false);
        return new BattleForm(world, new TeamMember(ownLeader, ownEntities), new TeamMember(opponentLeader, opponentEntities), null);
    }

    public override bool Init()
    {
        base.Init();
        world_.CreateMap(Columns, Rows, ChipWidth, ChipHeight, STEP, STEP, AreaSize, AreaSize);
        world_.AddSystems(Systems.CreateSystems(world_));
        world_.Init();
        if (world_.GetSystem<CellCullingSystem>() is { } culling) culling.AutoFill = false;
        battleSystem_ = world_.GetSystem<BattleSystem>();
        battleSystem_.Start(members_[0], members_[1], conquest_, isPvP_, isGuerrilla_);
        FitCamera();
        KeepRealmInView();
        LoadPictures(AppData.RSRES_BATTLE, ref apdat_.resBattle_);
        offscreen_ = Offscreen.CreateOffscreen(DynamicRender, staticRender: null, GetLayoutMethod, 0, 1);
        Worlds.Instance.Main.Active = false;
        apdat_.maxDepthLayer_ = 0;
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        DisposePictures(AppData.RSRES_BATTLE, ref apdat_.resBattle_);
        ReturnToRealm(world_);
        return true;
    }

    /// <summary>Called when the game is closed. False when the battle is to be fought again; in the arena, whoever leaves has lost.</summary>
    internal bool Conclude() => isPvP_ || battleSystem_?.Conclude() == true;

    public override bool Update()
    {
        base.Update();
        if (isCapturing_)
        {
            world_.GetSystem<CellCullingSystem>()?.LateUpdate();
            world_.GetSystem<RenderSystem>()?.LateUpdate();
            ExecuteCapture();
            return true;
        }
        FitCamera();
        apdat_.PlayBgm(battleSystem_.Tune);
        frame_ = (frame_ + 1) % int.MaxValue;
        UpdateBlur();
        Run(world_, GetPasses());
        return true;
    }

    /// <summary>The back key asks whether to give up the fight, where that's allowed. On the picture of the result it acts as the select key.</summary>
    public override bool ProcessBackKey()
    {
        bool isOnTop = formMan_.GetTopForm() == this;
        if (isOnTop && battleSystem_.state == BattleSystem.STATE_ENDING) canvas_.KeyClick(Canvas.KEY_SELECT);
        else if (isOnTop && battleSystem_.state < BattleSystem.STATE_ENDING && battleSystem_.CanGiveUp) battleSystem_.AskToGiveUp();
        return true;
    }

    private int GetPasses() => GetPasses(apdat_.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED] == AppData.GAME_SPEED_HIGH_SPEED ? HighSpeedPasses : 1);

    /// <summary>The picture begins blurred and gets sharp after some updates.</summary>
    public void UpdateBlur()
    {
        if (offscreen_ == null) return;
        bool isFast = apdat_.GetPriority() == AppData.PRIORITY_PERFORMANCE;
        if (!isFast && blurFrame_ < BlurFrames) blurFrame_++;
        offscreen_.Blur = !isFast && blurFrame_ < BlurFrames;
    }

    public void CaptureMode()
    {
        captureStep_ = Redrawing;
        isCapturing_ = true;
    }

    public void FinishCapture()
    {
        isCapturing_ = false;
        formMan_.DrawAllForms();
        world_.systemManager.PauseSystems(false);
    }

    private void ExecuteCapture()
    {
        switch (captureStep_++)
        {
            case Redrawing:
                formMan_.DrawAllForms();
                break;
            case Taking:
                formMan_.Capture(view_, null, null!);
                break;
            case > Taking when !formMan_.IsCapturing:
                FinishCapture();
                break;
        }
    }

    public override string ToString() => "BattleForm";
}
