namespace ecs;

/// <summary>
/// Repairs what older versions left wrong in saves, and makes up for what players have lost through those versions. Runs after all other systems have
/// started; in a sound world it finds nothing to do. During play it only watches for a clock that was set back.
/// </summary>
public sealed partial class PatchSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    private const int MaxTownId = 65535;

    private readonly List<(int OldId, int NewId)> fixedTownIds_ = [];

    private static int SaveVersion => apdat_.save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION];

    private static int FirstInstallVersion => apdat_.sysSave.ints![AppData.SYSSAVEI_FIRST_VERSION];

    /// <summary>Called for a loaded world before its systems start.</summary>
    public void ExecuteBeforeInitFixes() => FixTownIds();

    public void Init(World world)
    {
        FixTownTerritoryChips();
        FixKingRank();
        FixTownsParameter();
        CompensateSecretFacilities();
        CompensateCampaign();
        DestroyRecoveryGauges();
        RaiseNewLand();
        FixBossConquest();
        ExchangeLandlords();
        world.GetSystem<DungeonConquestSystem>().RenewFloors();
        FixBrokenTime();
        ToOpenableSpecialTreasuresInTown();
        RestoreResidentsOutOfMapRange();
        FixKingParamMaxLevels();
        LiftParamMaxLevels();
        CompensateTrialFriendStamina();
        FixLandResidentList();
        RemoveNeedlessEffects();
        RemoveNeedlessProducts();
        CompensateInheritanceCount();
        RemoveNeedlessZZZ();
        FixStaffAssign();
        FixLandOwnerSetting();
        FixCartSettingOption();
        FixTooManyScriptsResidents();
        CompensateUnreleasedJobPurchaseCost();
        FixDateSpotSebId();
        CompensateReplaceOnlyFacilities();
        CompensateResearchFacilities();
        FixReferencedTownIds();
        FixUseCountLimits();
        FixWeakBuildings();
        FixMissingBlocks();
        // In older saves, what a town reached with a higher rank belongs to nobody.
        world_.GetSystem<TownSystem>().TakeReached();
        FixTowersWithoutTown();
        FindWhatIsKnownFromTheStart();
        FindHousesOfReadLetters();
        BringSkippedLetters();
        LayFloorsOfHouses();
        RemoveShoresOfJetties();
        RemoveNeedlessPiles();
        foreach (Entity town in world_.GetSystem<TownSystem>().townsCache) TownSystem.PaintRoof(town);
    }

    private static void Note(string text)
    {
        if (Config.DEBUG) Log.Info(text);
    }

    /// <summary>A copy, so that the caller can change or destroy entities while going through it.</summary>
    private Entity[] GetAll(params int[] componentTypes) => world_.GetSubSet(Filter.And(componentTypes)).entities.ToArray();

    private void DestroyAll(List<Entity> entities, string note)
    {
        if (entities.Count == 0) return;
        Note(string.Format(note, entities.Count));
        world_.DestroyEntities(entities);
    }

    private Entity? GetKing() => RealmSystem.GetKing(world_) is { isDestroyed: false } king ? king : null;

    private Entity[] GetRealmResidents() => [.. RealmSystem.GetResidents(world_, includeFriend: true)];
}
