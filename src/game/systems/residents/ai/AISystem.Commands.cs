/*
 * Defines the number of every command and the place of its values, so that the code that queues a
 * command and the code that carries it out agree on the layout. A command's SCR_ number stands
 * first, and the nested classes give the indexes of what follows. SCRIPT_NAMES is indexed by the
 * same numbers, so constants and names have to be changed together. Giving a number another
 * meaning would also change the commands in existing saves.
 */
namespace ecs;

// The commands that creatures carry out one after another. Saves hold their numbers.
public sealed partial class AISystem
{
    /// <summary>
    /// The numbers 1 and 3 have no constant but keep their names in SCRIPT_NAMES. Without those two
    /// entries the later names would slip: SCR_ROTATE is 4 and finds its name at index 4.
    /// </summary>
    public const int SCR_MOVE = 0;
    public const int SCR_MOVE_ROUTE = 2;
    public const int SCR_ROTATE = 4;
    public const int SCR_STATE = 5;
    public const int SCR_REMOVE = 6;
    public const int SCR_WAIT = 7;
    public const int SCR_ACTION = 8;
    public const int SCR_FUKIDASHI = 9;
    public const int SCR_QUEUE = 10;
    public const int SCR_FLAG_ON = 11;
    public const int SCR_FLAG_OFF = 12;
    public const int SCR_RETURN = 13;
    public const int SCR_VISIT_ACITON = 14;
    public const int SCR_RETURN_QUEUE = 15;
    public const int SCR_SLEEP = 16;
    public const int SCR_WAKE_UP = 17;
    public const int SCR_GATHER = 18;
    public const int SCR_CHANGE_ANIME = 19;
    public const int SCR_PICK_UP = 20;
    public const int SCR_DROP_OFF = 21;
    public const int SCR_LIFT = 22;
    public const int SCR_PHASE = 23;
    public const int SCR_MOVE_ATTACK_ROUTE = 24;
    public const int SCR_CLIMB = 25;
    public const int SCR_EXP = 26;
    public const int SCR_FADE_IN = 27;
    public const int SCR_FADE_OUT = 28;
    public const int SCR_SKILL = 29;
    public const int SCR_EQUIP_EXP = 30;
    public const int SCR_FLY = 31;
    /// <summary>
    /// The highest number, matching the last of the 33 names; a command added after it needs an
    /// entry at the end of SCRIPT_NAMES too.
    /// </summary>
    public const int SCR_PLAY_ANIME = 32;

    // The index of each value within a command; index 0 always holds the command's number. Where a command has a Step, the last constants are that step's
    // values.

    internal static class MoveCommand { public const int X = 1, Z = 2, Speed = 3, Searches = 5; }
    /// <summary>
    /// X, Z and Speed have the same indexes as in MoveCommand; the start position and height follow
    /// them.
    /// </summary>
    private static class FlyCommand { public const int X = 1, Z = 2, Speed = 3, StartX = 4, StartY = 5, StartZ = 6, Height = 7; }
    private static class ClimbCommand { public const int Height = 1; }
    private static class RotateCommand { public const int Direction = 1, Delay = 2; }
    internal static class StateCommand { public const int State = 1, Phase = 2; }
    private static class PhaseCommand { public const int Phase = 1; }
    private static class WaitCommand { public const int Frames = 1; }
    private static class BalloonCommand { public const int Flags = 1, LowFlags = 2; }
    private static class QueueCommand { public const int Target = 1, Xi = 2, Yi = 3, Time = 4; }
    private static class FlagCommand { public const int Bits = 1; }
    private static class AnimationCommand { public const int Behavior = 1, Frame = 2, Length = 3; }
    private static class PickUpCommand { public const int Item = 1; }
    /// <summary>
    /// Step is a position and Gathering a value stored there, so both may be 1: a command whose
    /// index 1 holds 0 is at Begin, and one holding 1 is at Gathering.
    /// </summary>
    private static class GatherCommand { public const int Step = 1, Clears = 3, Begin = 0, Gathering = 1; }
    private static class LiftCommand { public const int Step = 1, PickUp = 0, ChoosePlace = 1, Store = 2; }
    private static class ExpCommand { public const int Step = 1, Subject = 2, Exp = 3, Frames = 4, Begin = 0, Growing = 1; }
    private static class SkillCommand { public const int Opponent = 1, LowOpponent = 2, Skill = 3, Frame = 4, End = 5, Hits = 6; }

    /// <summary>The commands' names that developers see, by number.</summary>
    public static readonly string[] SCRIPT_NAMES =
    [
        "直進 (MOVE)",
        "2段階曲り移動 (MOVE_STEP)",
        "経路移動 (MOVE_ROUTE)",
        "加減速直進 (MOVE_ACL)",
        "回転 (ROTATE)",
        "状態 (STATE)",
        "削除 (REMOVE)",
        "ｳｪｲﾄ (WAIT)",
        "ｱｸｼｮﾝ (ACTION)",
        "ふきだし (FUKIDASHI)",
        "並ぶ (QUEUE)",
        "ﾌﾗｸﾞ ON (FLAG_ON)",
        "ﾌﾗｸﾞ OFF (FLAG_OFF)",
        "帰る (RETURN)",
        "ｱｸｼｮﾝ (VISIT_ACITON)",
        "並び解除/帰宅 (RETURN_QUEUE)",
        "寝る (SLEEP)",
        "起きる (WAKE_UP)",
        "採集する (GATHER)",
        "ｱﾆﾒ変更 (CHANGE_ANIME)",
        "拾う (PICK_UP)",
        "降ろす (DROP_OFF)",
        "運ぶ (LIFT)",
        "ﾌｪｰｽﾞ変更 (PHASE)",
        "襲撃経路移動 (MOVE_ATTACK)",
        "昇る (CLIMB)",
        "ｹﾞｰｼﾞ (EXP)",
        "ﾌｪｰﾄﾞｲﾝ (FADE_IN)",
        "ﾌｪｰﾄﾞｱｳﾄ (FADE_OUT)",
        "ｽｷﾙ (SKILL)",
        "装備経験値 (EQUIP_EXP)",
        "飛ぶ (FLY)",
        "ｱﾆﾒ再生(PLAY_ANIME)",
    ];
}
