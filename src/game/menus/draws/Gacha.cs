using game.gacha;

namespace form;

/// <summary>A draw. Its prizes are the player's before the ship with them comes in.</summary>
[Menu(SubForm.TYPE_GACHA, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed partial class Gacha(int kind, int draws) : GachaMenu(kind)
{
    public const int GACHA_STEP_SHIP_ARRIVAL = 0;
    public const int GACHA_STEP_DARK_CHANGE = 1;
    public const int GACHA_STEP_CAPSULE_LIST = 2;
    public const int GACHA_STEP_CAPSULE_OPEN = 3;
    public const int GACHA_STEP_RESULT = 4;
    /// <summary>For how many frames the opening of each capsule is shown.</summary>
    public const int CAPSULE_PERFORM_FRAME_LENGTH = 40;

    private const int OpenFrame = 12, OpenSoundFrame = 14, OpenedFrame = 30, ArrivedFrame = 28, ResultFrames = 24, MostWaiting = 8;

    private readonly int draws_ = draws;
    private int step_;
    private List<Entity> waiting_ = [];

    protected override void OnInit()
    {
        if (apdat_.resGacha_ == null) apdat_.LoadResource(AppData.RSRES_GACHA);
        waiting_ = [.. RealmSystem.GetResidents(world_, includeFriend: true).Take(MostWaiting)];
        prizes_ = GachaSystem.Lot(kind_, draws_);
        apdat_.PlaySe(Sounds.SeWave);
        apdat_.Give(prizes_.Select(prize => (prize.GetData<BaseData>()!, GachaSystem.GetPrizeEarnNum(prize.DataType, prize.DataId))));
    }

    /// <summary>The capsule whose turn it is.</summary>
    private int CurrentCapsule => frame_ / CAPSULE_PERFORM_FRAME_LENGTH;

    private bool IsRankSNow => CurrentCapsule < prizes_.Length && prizes_[CurrentCapsule].Rank == GachaPrize.RANK_S;

    protected override void OnUpdate()
    {
        // If there are several towns, the player has by now chosen one for the prizes: what was paid is saved together with what it brings.
        if (loopCounter_ == 1) apdat_.Save();
        bool isPressed = canvas_.CheckKeyPulse(Canvas.KEY_SELECT);
        frame_++;
        switch (step_)
        {
            case GACHA_STEP_SHIP_ARRIVAL when isPressed:
                EnterGachaStep(GACHA_STEP_CAPSULE_OPEN);
                break;
            case GACHA_STEP_SHIP_ARRIVAL when frame_ >= 40:
                EnterGachaStep(GACHA_STEP_DARK_CHANGE);
                break;
            case GACHA_STEP_DARK_CHANGE when frame_ >= 20:
                EnterGachaStep(GACHA_STEP_CAPSULE_LIST);
                break;
            case GACHA_STEP_CAPSULE_LIST when frame_ >= 30:
                EnterGachaStep(GACHA_STEP_CAPSULE_OPEN);
                break;
            case GACHA_STEP_CAPSULE_OPEN when frame_ >= CAPSULE_PERFORM_FRAME_LENGTH * prizes_.Length:
                apdat_.PlaySe(Sounds.SeKiran1);
                EnterGachaStep(GACHA_STEP_RESULT);
                break;
            case GACHA_STEP_CAPSULE_OPEN:
                OpenCapsule(isPressed);
                break;
            case GACHA_STEP_RESULT when frame_ > ResultFrames && isPressed:
                Pop();
                break;
        }
    }

    private void EnterGachaStep(int step) => (step_, frame_) = (step, 0);

    /// <summary>Pressing opens a capsule sooner, but not one with a prize of the best rank.</summary>
    private void OpenCapsule(bool isPressed)
    {
        int start = CurrentCapsule * CAPSULE_PERFORM_FRAME_LENGTH, frame = frame_ - start;
        if (frame <= OpenFrame && isPressed && !IsRankSNow)
        {
            frame_ = start + OpenedFrame;
            apdat_.PlaySe(GiftSe);
        }
        else if (frame == OpenSoundFrame) apdat_.PlaySe(IsRankSNow ? Sounds.SeCapstoneBHp : GiftSe);
    }
}
