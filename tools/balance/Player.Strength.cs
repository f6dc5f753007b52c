namespace balance;

// What makes the fighters stronger, besides fights: the smith, skills and masters.
internal sealed partial class Player
{
    /// <summary>The most glints that are paid for the lock of a piece of gear, where the smith lacks the simple pieces that would open it.</summary>
    private const int DearLock = 100;
    /// <summary>People whose job has this rank or a higher one can get much stronger than others.</summary>
    private const int Gifted = 4;
    private const int BeginnersLevel = 20, VeteransLevel = 30;

    /// <summary>
    /// Melts gear that nobody wears into a piece that the party wears. The level of that piece counts for everybody who wears one of its kind.
    /// </summary>
    private static void Forge(Entity town, List<Entity> people)
    {
        if (!Has(MapChipData.CATEGORY_BLACKSMITH)) return;
        EquipData? piece = people.Take(BossConquestSystem.GetMaxMembersNum()).SelectMany(e => e.equip.EnumerateEquip())
            .Where(worn => !worn.Check(EquipData.FLAG_EMPTY) && !worn.IsMaxLevel && (!worn.IsGrowLock || CanUnlock(town, worn)))
            .GroupBy(worn => worn).MaxBy(wearers => wearers.Count() * GetRaise(wearers.Key) * 1000 / wearers.Key.maxExp)?.Key;
        if (piece == null) return;
        if (piece.IsGrowLock) Unlock(town, piece);
        else if (Data.equipData.FirstOrDefault(row => row != null && row != piece && IsSpare(row, people)) is { } spare)
        {
            spare.SubStock(1);
            piece.AddExpAndLevelup(Math.Min(piece.CalcExp(spare, 1), piece.GetNextLockRestExp()));
        }
        // Without a spare piece, the shops' piece that gives the most experience for its price is bought for the smith.
        else if (Data.equipData.Where(row => row != null && row != piece && CanAfford(town, row, 1))
            .MaxBy(row => piece.CalcExp(row, 1) / AppData.GetTownPrice(row))
            is { } fuel) State.BuyInTown(town, fuel, 1);
    }

    private static bool CanAfford(Entity town, EquipData row, int count) =>
        AppData.IsTownGood(row) && count * AppData.GetTownPrice(row) <= CountSpare(town);

    private static int GetRaise(EquipData piece) => EquipData.CATEGORY_PARAM_IDS[piece.category].Sum(id => piece.GetParam(id)?[1] ?? 0);

    private static bool IsSpare(EquipData row, List<Entity> people) =>
        row is { stock: > 0, type: not EquipData.TYPE_TOOL } && !row.Check(EquipData.FLAG_EMPTY)
            && !people.Exists(e => EquipData.CanEquip(e, row) && row.IsBetterFor(e));

    /// <summary>Whether the smith can open the lock of a piece: with simple pieces of the same kind, which the shops have, or with glints.</summary>
    private static bool CanUnlock(Entity town, EquipData piece) =>
        piece.equipDataForUnlock is { } key && (key.stock >= piece.GetOpenEquipCost() || CanAfford(town, key, piece.GetOpenEquipCost()))
            || piece.GetOpenCoinCost() is var cost && cost <= DearLock && 2 * cost <= State.GetCoin();

    private static void Unlock(Entity town, EquipData piece)
    {
        int count = piece.GetOpenEquipCost();
        if (piece.equipDataForUnlock is { } key && key.stock < count && CanAfford(town, key, count)) State.BuyInTown(town, key, count);
        if (!piece.OpenLockWithPieces() && Pay(new Cost(piece.GetOpenCoinCost(), AppData.CURRENCY_COIN, 0))) piece.OpenLock();
    }

    /// <summary>
    /// Fills people's free places for skills with the best skills in stock. The skill that brings couples closer isn't among them: it's kept for couples.
    /// </summary>
    private static void LearnSkills(List<Entity> people)
    {
        foreach (Entity e in people.Where(e => e.hasSkill && e.skill.usingSlotNum < e.skill.maxSlotNum))
            if (Data.skillData.Where(row => row is { isFound: true, stock: > 0, type: not SkillData.TYPE_FRIENDLY_RATE_UP }
                && !e.skill.HasSkillTypeOf(row.type)).MaxBy(row => row.GetEvaluation(e)) is { } best) LearnSkill(e, best);
    }

    private static void LearnSkill(Entity e, SkillData skill) =>
        e.skill.SetSkillAt(e.skill.dataIds.FindIndex(id => id < 0), skill.id, e, force: false, changeStock: true);

    /// <summary>
    /// Strong people with a simple job can't get much stronger, so they teach beginners who have a better job, in any town. The very strongest go on fighting.
    /// </summary>
    private void Teach()
    {
        if (!Has(MapChipData.CATEGORY_INHERIT)) return;
        InheritSystem hall = Game.Get<InheritSystem>();
        Entity[] people = [.. TownSystem.GetOwnResidents(World).entities.OrderByDescending(GetStrength)];
        Entity[] pupils = [.. people.Where(e => e.human.job is { isKing: false, rank: > SimpleRank } && InheritSystem.CanLearn(e)
            && e.parameter[Param.HP].level < BeginnersLevel)];
        if (pupils.Length == 0) return;
        if (hall.masterHumans.Count > 0) hall.ExecuteInherit(hall.masterHumans[0], pupils.MaxBy(e => e.human.job.rank)!);
        else if (pupils.Length >= Define.MASTER_HUMAN_INHERIT_COUNT
            && people.Skip(Fighters).FirstOrDefault(e => e.human.job.rank == SimpleRank && e.parameter[Param.HP].level >= VeteransLevel
            && !IsLoved(e) && !greeted_.Contains(e) && InheritSystem.FindHindrance(e) == null) is { } master)
            hall.AddMasterList(AISystem.TakeOut(master, returnsThings: true, HumanDiedEventArgs.DiedReason.Inherited));
    }
}
