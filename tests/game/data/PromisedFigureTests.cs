/*
 * Reads figures and effects out of the explanation texts in the data tables and compares them with
 * the values that the rules use. The single test opens a realm, then walks the tables row by row;
 * CheckItem and CheckBuilding hold the longer sets of patterns for items and buildings. Each
 * comparison goes through Check, which counts it and collects a mismatch instead of stopping, so
 * one run can report many. The assertions on the mismatches and on the count come last, since they
 * judge what the loops have gathered.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace tests.data;

/// <summary>Each row whose text names a figure or an effect does just that.</summary>
public partial class PromisedFigureTests
{
    /// <summary>
    /// The place of a word is its value, so "three" has to stay at index 3 for Read.
    /// </summary>
    private static readonly string[] words_ = ["", "one", "two", "three", "four", "five", "six", "seven", "eight", "nine", "ten"];

    /// <summary>What residents are trained in, as the texts call it.</summary>
    private static readonly Dictionary<string, int> abilities_ = new()
    {
        ["HP"] = Param.HP,
        ["MP"] = Param.MP,
        ["vigour"] = Param.Energy,
        ["attack"] = Param.Attack,
        ["defence"] = Param.Defense,
        ["agility"] = Param.Agility,
        ["luck"] = Param.Luck,
        ["intellect"] = Param.Intelligence,
        ["dexterity"] = Param.Dexterity,
        ["gathering"] = Param.Gathering,
        ["lifting"] = Param.Movement,
        ["love"] = Param.Love,
    };

    /// <summary>
    /// The word boundaries keep "one" from being found in "stone" and "ten" in "often".
    /// </summary>
    [GeneratedRegex(@"\b(\d+|one|two|three|four|five|six|seven|eight|nine|ten)\b", RegexOptions.IgnoreCase)]
    private static partial Regex Figure { get; }

    private readonly List<string> broken_ = [];
    private int seen_;

    /// <summary>
    /// Digits are parsed and words looked up: "12" gives 12, "Three" gives 3. A word that isn't in
    /// the list gives -1, which goes into the comparison instead of throwing.
    /// </summary>
    private static int Read(string figure) =>
        int.TryParse(figure, CultureInfo.InvariantCulture, out int number) ? number : Array.IndexOf(words_, figure.ToLowerInvariant());

    /// <summary>
    /// Breaks become blanks, so that a pattern with a blank in it also matches across two lines.
    /// </summary>
    private static string Flow(string text) => text.Replace("<br>", " ");

    /// <summary>
    /// Both sides are boxed, and Equals then compares the type as well: an int 1 and a long 1 count
    /// as different. Callers have to pass the same type twice.
    /// </summary>
    private void Check(string name, string text, object promised, object given)
    {
        seen_++;
        if (!Equals(promised, given)) broken_.Add($"{name}: \"{text}\" has {promised}, the rules {given}.");
    }

    [Fact]
    public void Texts_and_tables_say_the_same()
    {
        // The realm stays open for the whole test, as its town supplies the town hall whose parts
        // are read near the end.
        using var realm = new menus.Realm(0);
        foreach (ItemData item in Data.itemData) CheckItem(item, Flow(item.explain));
        foreach (ValuableData curio in Data.valuableData)
        {
            string text = Flow(curio.explain);
            // The text of a curio names the figure that its effect has. Without a figure, as in "once more", it's one.
            Check(curio.name, text, Figure.Match(text) is { Success: true } figure ? Read(figure.Value) : 1, curio.bonusMaxValue);
            // The effect is read before the stock goes up, because an earlier curio of the same
            // type may have added to it. From 5, a bonus of 2 has to lead to 7.
            int before = ValuableSystem.GetSpEffect(curio.bonusType);
            curio.AddStock(1);
            Check(curio.name, text, before + curio.bonusMaxValue, ValuableSystem.GetSpEffect(curio.bonusType));
        }
        foreach (MapChipData chip in Data.mapChipData)
            if (chip is { name: not "" } && chip.facilityData != FacilityData.nullData) CheckBuilding(chip, Flow(chip.facilityData.explain));
        // The argument that fills <0> is text, so the value is formatted without regard to the
        // machine's language before the two are compared.
        foreach (SkillData skill in Data.skillData)
            if (skill.explainText.Contains("<0>")) Check(skill.nameText, skill.explainText, skill.explainArg, skill.value.ToString(CultureInfo.InvariantCulture));
        // The pattern takes only studies with a single condition, and that one on the rank: [Rank,
        // 3] asks for "A town of rank 3".
        foreach (ResearchData study in Data.researchData)
            if (study.findTermScript is [[(int)Script.Type.Rank, var rank, ..]])
                Check(study.nameText, study.findTermText, study.findTermText, "A town of rank " + rank);
        // The figure in the name is the last number but one of a single condition: 100 in [7, 100,
        // 0].
        foreach (TrophyData trophy in Data.trophyData)
            if (trophy.termScript is [{ Length: > 2 } term]) Check(trophy.nameText, trophy.nameText, trophy.nameArg, term[^2]);
        foreach (EventData row in Data.eventData)
            if (row is { termScript: [[(int)Script.Type.Rank, var rank, ..]], execScript: [[(int)Script.Type.Talk, var talk, ..], ..] }
                && Flow(Data.talkData[talk].text[0]) is var text && text.StartsWith("Rank ", StringComparison.Ordinal))
                Check("Talk " + talk, text, Read(Figure.Match(text).Value), rank);
        // A letter says from which rank on halls need parts, too.
        string letter = Flow(Data.talkData[202].text[0]);
        int[][][] parts = Data.itemGroupData[realm.Town.town.townhall.facility.data.levelupItemGroupId].items;
        // Index 0 belongs to rank 1. If the first two levels need no parts, the index found is 2
        // and the letter has to say 3.
        Check("Talk 202", letter, Read(Figure.Match(letter).Value), 1 + Array.FindIndex(parts, level => level.Length > 0));
        Assert.True(broken_.Count == 0, string.Join('\n', broken_));
        // A text that fits no pattern is passed over silently, so this lower limit notices when
        // many texts stop matching.
        Assert.True(seen_ > 300, seen_ + " promises");
    }

    private void CheckItem(ItemData item, string text)
    {
        if (Regex.Match(text, @"^Trains (.+?) by (\d+)\.") is { Success: true } training)
        {
            Check(item.name, text, Read(training.Groups[2].Value), item.bonusMinValue);
            // The text names one figure only, so the bonus may not vary between a minimum and a
            // maximum.
            Check(item.name, text, item.bonusMinValue, item.bonusMaxValue);
            string what = training.Groups[1].Value;
            // "four values" leads to the type one above BONUS_TYPE_3_PARAMETERS, as 4 - 3 is 1, so
            // those types have to be numbered in a row. A single ability is looked up by name, and
            // an unknown name throws.
            Check(item.name, text, what == "everything" ? ItemData.BONUS_TYPE_ALL_PARAMETERS
                : what.EndsWith(" values", StringComparison.Ordinal) ? ItemData.BONUS_TYPE_3_PARAMETERS + Read(what.Split(' ')[0]) - 3 : abilities_[what],
                item.bonusType);
        }
        // What can't be used from the box says where it's used.
        if (item is { bonusCategory: ItemData.BONUS_CATEGORY_COMMAND, bonusType: ItemData.BONUS_TYPE_CMD_BUILD_SKIP })
            Check(item.name, text, true, text.Contains("touch its sign"));
        // Each group gives the first level whose costs include the item, counted from 1; a group
        // without it gives int.MaxValue and so can't win the minimum. Found at indexes 4 and 2,
        // the item is needed from level 3 on.
        if (Regex.Match(text, @"from level (\d+) on") is { Success: true } level)
            Check(item.name, text, Read(level.Groups[1].Value), Data.itemGroupData.Min(group =>
                Array.FindIndex(group.items, costs => Array.Exists(costs, cost => cost[0] == item.id)) is var index and >= 0 ? index + 1 : int.MaxValue));
        if (item == ItemData.CopperCoinItem || item == ItemData.SilverCoinItem)
            Check(item.name, text, Read(Figure.Match(text).Value), Define.COPPER_COIN_RATE_SILVER);
        // Prices in the Supply Wagon rise with each purchase, so no text can name one.
        if (item == ItemData.GoldCoinItem) Check(item.name, text, "", Figure.Match(text).Value);
    }

    private void CheckBuilding(MapChipData chip, string text)
    {
        FacilityData row = chip.facilityData;
        // Raiders go for what attracts them most.
        if (chip.category == MapChipData.CATEGORY_TOWER)
            Check(chip.name, text, text.Contains("first"), row.attackPriority > Data.facilityData.Max(other => other == row ? 0 : other?.attackPriority));
        if (chip.category == MapChipData.CATEGORY_WAREHOUSE && Figure.Match(text) is { Success: true } room)
            Check(chip.name, text, Read(room.Value), Data.warehouseData[row.dataId].capacity);
        if (chip is { type: MapChipData.TYPE_COMMAND, category: MapChipData.CATEGORY_LAND })
        {
            // The text has to name width, height and capacity in this order. They are joined into
            // a string because Equals on two arrays would compare references, not contents.
            int[] figures = [.. Figure.Matches(text).Select(figure => Read(figure.Value))];
            // The place of the size flag picks the capacity, 0 for FLAG_LAND_S up to 3 for
            // FLAG_LAND_XL, so the order of this list matters. Land without such a flag gives -1
            // and the lookup throws.
            int size = new[] { FacilityData.FLAG_LAND_S, FacilityData.FLAG_LAND_M, FacilityData.FLAG_LAND_L, FacilityData.FLAG_LAND_XL }.ToList()
                .FindIndex(row.Check);
            Check(chip.name, text, string.Join(' ', figures), $"{chip.sizeWidth} {chip.sizeHeight} {Data.houseData[0].capacity[size]}");
        }
        // Both sides are sorted, so the order in the text doesn't matter. A third ability that
        // gains experience would make the strings differ.
        if (Regex.Match(text, @"^Trains (\w+) and (\w+)") is { Success: true } pair)
            Check(chip.name, text, string.Join(' ', new[] { abilities_[pair.Groups[1].Value], abilities_[pair.Groups[2].Value] }.Order()),
                string.Join(' ', abilities_.Values.Order().Where(id => row.GetBonusParamExp(id, 0) > 0)));
        if (Regex.Match(text, @"^Training near it adds more (\w+)") is { Success: true } near && abilities_.TryGetValue(near.Groups[1].Value, out int ability))
            Check(chip.name, text, ability, row.aroundEffectType1);
        // Only one of the two groups takes part in a match and the other is empty, so joining them
        // gives the figure alone.
        if (Regex.Match(text, @"after (\d+) harvests|Calls (\w+) animals") is { Success: true } uses)
            Check(chip.name, text, Read(uses.Groups[1].Value + uses.Groups[2].Value), row.GetUseCountLimit(0));
        // Ruins lie in the wild, where nobody bathes and no pep is fetched.
        if (row.Check(FacilityData.FLAG_SPECIAL_FACILITY) && !row.HasAroundEffect) Check(chip.name, text, text.Contains("in a town"), true);
        // The division is between whole numbers and drops a remainder: 7 / 2 would promise 3
        // pupils.
        if (chip.category == MapChipData.CATEGORY_INHERIT)
            Check(chip.name, text, Read(Regex.Match(text, @"(\w+) pupils").Groups[1].Value), Define.MASTER_HUMAN_INHERIT_COUNT / Define.INHERIT_LIMIT_COUNT);
        // Whatever has levels at all gains something by them: it at least withstands or holds more.
        if (!row.Check(FacilityData.FLAG_NO_LVUP)) Check(chip.name, "Next level", true, row.GetMaxHp(100, 0) > row.GetMaxHp(1, 0));
    }
}
