/*
 * Numbers the states of a fighter; the numbers are also the indices into NAMES and the enter,
 * update and exit tables, so a new state needs an entry at the same place in all four.
 */
namespace ecs;

public sealed partial class FighterSystem
{
    /// <summary>What a fighter is doing.</summary>
    public static class State
    {
        public const int None = 0;
        public const int Waiting = 1;
        public const int Moving = 2;
        public const int Charging = 3;
        public const int Attacking = 4;
        public const int UsingSkill = 5;
        public const int Damaging = 6;
        public const int KnockingDown = 7;
        public const int Leaving = 8;

        public static readonly string[] NAMES =
            ["何もしない", "待機中", "移動中", "チャージ中", "攻撃中", "技使用中", "ダメージ中", "やられ中", "退場中"];

        /// <summary>
        /// As a uint a negative number becomes huge, so one comparison covers both ends: -1 and 9
        /// both give the fallback text.
        /// </summary>
        public static string ToString(int state) => (uint)state < (uint)NAMES.Length ? NAMES[state] : "未定義";
    }
}
