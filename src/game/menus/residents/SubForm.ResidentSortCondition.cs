/*
 * Holds the fixed set of keys for ordering residents, each with an id, a name to show and a
 * function that turns a resident into a number. The constructor is private, so no others can be
 * made elsewhere; Get finds one by its stored id.
 */
namespace form;

public abstract partial class SubForm
{
    /// <summary>By what the list of residents can be ordered. The settings store the Id.</summary>
    public sealed class ResidentSortCondition
    {
        /// <summary>Chosen where the list shall be ordered by fewer than three conditions.</summary>
        public static readonly ResidentSortCondition None = new(0, "なし", _ => 0);
        public static readonly ResidentSortCondition AveLevel = new(1, "平均レベル", e => Param.AverageHumanParamLevels(e));
        public static readonly ResidentSortCondition Hp = new(2, "HP", e => Param.GetMaxValue(e, Param.HP));
        public static readonly ResidentSortCondition Attack = new(3, "攻撃", e => Param.GetValue(e, Param.Attack));
        public static readonly ResidentSortCondition Defence = new(4, "防御", e => Param.GetValue(e, Param.Defense));
        public static readonly ResidentSortCondition Rank = new(5, "ランク", e => e.human.job.rank);
        public static readonly ResidentSortCondition Dispatch = new(6, "派遣", e => e.human.explorerCount);
        public static readonly ResidentSortCondition Favorite = new(7, "お気に", e => e.human.isFavorite ? 1 : 0);
        /// <summary>
        /// −1 keeps those without a job group apart from real ids.
        /// </summary>
        public static readonly ResidentSortCondition Job = new(8, "職種", e => e.human.jobGroup?.id ?? -1);

        /// <summary>
        /// Each must stand at the position of its Id, and the array must follow the fields, since
        /// static fields are set from top to bottom.
        /// </summary>
        public static readonly ResidentSortCondition[] All = [None, AveLevel, Hp, Attack, Defence, Rank, Dispatch, Favorite, Job];

        public int Id { get; }
        public string Name { get; }
        public Func<Entity, long> KeySelector { get; }

        private ResidentSortCondition(int id, string name, Func<Entity, long> keySelector) => (Id, Name, KeySelector) = (id, name, keySelector);

        /// <summary>
        /// As uint, −1 becomes 4294967295, so one comparison rejects negative ids as well.
        /// </summary>
        public static ResidentSortCondition? Get(int id) => (uint)id < (uint)All.Length ? All[id] : null;
    }
}
