using game;
using lumet.tarn.form;
using model.conquest;
using model.research;
using model.resident;
using model.survey;

namespace ecs;

public sealed partial class PatchSystem
{
    private const int MaxScripts = 500;

    /// <summary>For saves whose king didn't rise with the best town.</summary>
    private void FixKingRank()
    {
        if (apdat_.save_ == null || GetKing() is not { } king || king.human.job.jobRank >= 6) return;
        int highest = apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK];
        if (highest < 15) return;
        for (int rank = king.human.job.jobRank; rank < Math.Min(highest / 15 + 2, 6); rank++) apdat_.Push(SubForm.CreateKingRankUp(king));
    }

    /// <summary>For saves with gauges over people who don't rest any more.</summary>
    private void DestroyRecoveryGauges() => DestroyAll([.. GetAll(ComponentType.Gauge).Where(e => e.gauge.gaugeType == GaugeComponent.TYPE_RECOVERY
        && e.gauge.parent is { isDestroyed: false, hasAI: true } parent && !parent.ai.bl.ContainsKey(BKL.RECOVERY_GAUGE_ENTITY_ID))], "不要な回復ゲージを {0} 個削除");

    /// <summary>For saves in which a fight against a landlord still runs, though nobody fights.</summary>
    private void FixBossConquest()
    {
        BossConquestSystem system = world_.GetSystem<BossConquestSystem>();
        foreach (BossConquest conquest in system.conquests.ToArray())
        {
            // A fight that was won isn't cancelled: the player hears of the victory once the map is shown.
            if (conquest.state < (int)BossConquest.State.Battling || conquest is { state: (int)BossConquest.State.Victory, boss.isDestroyed: false }
                || IsInBattle()) continue;
            // Only running fights can be cancelled, so a lost one that was left over is set running again. While it's there, nobody can fight another boss.
            system.ChangeState(conquest, BossConquest.State.Battling);
            system.CancelConquest(conquest);
            Note("戦闘中のままのボス討伐をキャンセル");
        }
    }

    /// <summary>Gives each district the landlord and the level that it has in this version. Saves up to version 270 may have others.</summary>
    private void ExchangeLandlords()
    {
        foreach (BossConquest conquest in world_.GetSystem<BossConquestSystem>().conquests)
        {
            if (Data.areaData.ElementAtOrDefault(conquest.areaDataId) is not { boss: not -1 } area
                || conquest.boss is not { isDestroyed: false, hasMonster: true } boss) continue;
            conquest.level = area.level;
            World.Replace(boss, Data.monsterData[area.boss], area.bossLevel);
        }
    }

    private static bool IsInBattle()
    {
        foreach (FormBase form in AppData.formMan.EnumerateForms())
            if (form.GetId() == AppData.FORMID_BATTLE) return true;
        return false;
    }

    /// <summary>What the player's clock showed at the last update.</summary>
    [NotSerialized] private long clock_;

    public bool NeedsUpdate(int frameCount) => enabled_;

    /// <summary>A clock that was ahead may be put right during play, too.</summary>
    public void Update(int frameCount)
    {
        long now = AppData.GetTimeMillis();
        if (now < clock_) FixBrokenTime();
        clock_ = now;
    }

    /// <summary>Work that began while the player's clock was ahead would end far too late. Its end is set anew, as if the work began now.</summary>
    private void FixBrokenTime()
    {
        long now = AppData.GetTimeMillis();
        bool changed = false;
        foreach (Entity e in GetAll(ComponentType.Facility))
        {
            FacilityComponent facility = e.facility;
            facility.recoveryFinishTimeMillis = Clamp(facility.recoveryFinishTimeMillis, facility.data.GetProductTimeMillis(facility.limitLevel));
            if (!facility.isUpgrading) continue;
            if (world_.GetSystem<TownSystem>().SearchTown(e) is { isDestroyed: false } town)
                facility.upgradeFinishTimeMillis =
                    Clamp(facility.upgradeFinishTimeMillis, Data.rankData[town.parameter[Param.Rank].value].GetRankupTimeMillis());
            // All buildings of a kind share this time, so a small town, where the next level takes less, must not shorten it.
            facility.data.upgradeFinishTimeMillis = Clamp(facility.data.upgradeFinishTimeMillis, facility.data.GetLevelupTimeMillis(limitLevel: 0));
        }
        foreach (Entity e in GetAll(ComponentType.Mining))
        {
            e.mining.lastUpdateTimeMillis = Reset(e.mining.lastUpdateTimeMillis);
            e.mining.lastCollectTimeMillis = Reset(e.mining.lastCollectTimeMillis);
        }
        foreach (Research research in world_.GetSystem<ResearchSystem>().researches)
        {
            research.finishTimeMs = Clamp(research.finishTimeMs, research.data.GetTimeMillis());
            research.rebirthFinishTimeMs = Clamp(research.rebirthFinishTimeMs, research.data.rebirthTimeSeconds * 1000L);
        }
        foreach (Ship ship in world_.GetSystem<VisitorSystem>().ships)
            ship.DepartureTimeMillis = Clamp(ship.DepartureTimeMillis,
                world_.GetEntity(ship.PortId) is { isDestroyed: false, facility: { } port } ? port.data.GetWorkTimeSeconds(port.limitLevel) * 1000L : 0);
        foreach (Entity e in GetAll(ComponentType.Egg)) e.egg.hatchTimeMillis = Clamp(e.egg.hatchTimeMillis, Data.expData[e.egg.rank].hatchTimeSeconds * 1000L);
        foreach (Child child in world_.GetSystem<FamilySystem>().EnumerateAllChildren())
            child.GrowthFinishTimeMillis = Clamp(child.GrowthFinishTimeMillis, Lib.ConvertHourToMillis(Define.CHILD_GROWTH_REQUIRED_TIMES[child.JobRank]));
        foreach (Date date in world_.GetSystem<DateSystem>().dates)
            date.FinishTimeMillis = Clamp(date.FinishTimeMillis, Lib.ConvertHourToMillis(DateSystem.REQUIRED_HOURS));
        foreach (Survey survey in world_.GetSystem<SurveySystem>().runningSurveys)
            survey.FinishTimeMillis = Clamp(survey.FinishTimeMillis, (survey.DataIds ?? []).Sum(id => Data.surveyData[id].GetAdditionTimeSeconds() * 1000L));
        foreach (SurveyData place in Data.surveyData.Where(row => row != null))
            place.cooldownFinishTimeMillis = Clamp(place.cooldownFinishTimeMillis, place.cooldownTimeSeconds * 1000L);
        if (!changed) return;
        apdat_.ReserveAutoSave();
        Note("壊れた時刻を修正");

        long Clamp(long time, long usual) => Replace(time, time > now + usual, now + usual);
        long Reset(long time) => Replace(time, time > now, 0);
        long Replace(long time, bool broken, long value)
        {
            changed |= broken;
            return broken ? value : time;
        }
    }

    private void RestoreResidentsOutOfMapRange()
    {
        MapComponent map = world_.map;
        int count = 0;
        foreach (Entity e in GetAll(ComponentType.Resident))
        {
            (int xi, int yi) = (e.cell.xi, e.cell.yi);
            if (MapSystem.CheckLocationInRange(map, xi, yi, 1, 1)) continue;
            e.cell.xi = Math.Clamp(xi, 0, map.width - 1);
            e.cell.yi = Math.Clamp(yi, 0, map.height - 1);
            if (e.cell.xi != xi) e.position.x = e.cell.xi * map.stepX;
            if (e.cell.yi != yi) e.position.z = e.cell.yi * map.stepZ;
            world_.Send(EventType.CellChange, e, CellCullingSystem.GetCellKey(map, xi, yi));
            count++;
        }
        if (count > 0) Note($"マップの範囲外へ出てしまった人を {count} 人復旧");
    }

    /// <summary>For saves whose king can't reach the levels that their potential allows.</summary>
    private void FixKingParamMaxLevels()
    {
        if (GetKing() is not { } king || king.parameter.Get(Param.Potential)?.level is not > 1) return;
        int potential = king.parameter[Param.Potential].level;
        foreach (int id in JobData.PARAM_IDS)
            if (king.parameter.Get(id) is { } parameter)
                parameter.SetMaxLevel(Math.Max(parameter.maxLevel, king.human.job.GetParamMaxLevel(id, potential - 1)));
    }

    /// <summary>If a job allows higher levels than before, residents who already have the job can reach these, too.</summary>
    private void LiftParamMaxLevels()
    {
        foreach (Entity e in TownSystem.GetOwnResidents(world_))
            if (!e.human.job.isKing && e.parameter.Get(Param.Potential) is { } potential)
                foreach (int id in JobData.PARAM_IDS)
                    if (e.parameter.Get(id) is { hasMaxLevel: true } parameter)
                        parameter.SetMaxLevel(Math.Max(parameter.maxLevel, e.human.job.GetParamMaxLevel(id, Math.Max(potential.level - 1, 0))));
    }

    /// <summary>For saves with auras of monsters that are gone.</summary>
    private void RemoveNeedlessEffects() => DestroyAll([.. GetAll(ComponentType.Effect, ComponentType.Position, ComponentType.Seb).Where(e =>
        e.effect.type == EffectComponent.TYPE_NORMAL && e.position.parent.IsNullOrDestroyed() && e.seb.id == EffectIds.SebIds[EffectIds.MONSTER_AURA]
        && e.hasImage && e.image.texId == EffectIds.MONSTER_AURA)], "不要なエフェクトを {0} 個削除");

    /// <summary>Goods that lie nowhere and that nobody makes, carries or buys. Coins on their way to a box stay.</summary>
    private void RemoveNeedlessProducts() => DestroyAll([.. GetAll(ComponentType.Stock, ComponentType.Product).Where(e =>
        !e.hasGatherable && !e.hasProjectile && !(e.hasCell && e.cell.parent.IsAlive()) && !IsInUse(e))], "不要な商品を {0} 個削除");

    private bool IsInUse(Entity goods) => Array.Exists(GetAll(ComponentType.AI, ComponentType.Human), e =>
        e.ai.subject == goods || e.ai.subject2 == goods || e.ai.subject4 == goods || e.ai.bl.Get(BKL.PRODUCT_ENTITY_ID, defaultValue: -1) == goods.id);

    /// <summary>For saves with signs over sleepers who are gone.</summary>
    private void RemoveNeedlessZZZ() =>
        DestroyAll([.. GetAll(ComponentType.Position, ComponentType.Speed, ComponentType.Cell, ComponentType.Depth, ComponentType.Seb)
        .Where(e => e.seb.res == AppData.RSRES_GAME && e.seb.id == ResGame.SleepMark && e.position.parent.IsNullOrDestroyed())], "不要な ZZZ を {0} 個削除");

    /// <summary>For saves whose residents remember a post or a desk that isn't theirs.</summary>
    private void FixStaffAssign()
    {
        Entity[] residents = [.. GetRealmResidents().Where(e => e.hasHuman)];
        foreach (Entity resident in residents)
        {
            if (resident.human.staffId == -1 || IsStaffOf(resident, resident.human.staffId)) continue;
            resident.human.staffId = -1;
            Note("[staffId を解除] " + resident.human.name);
        }
        ResearchSystem studies = world_.GetSystem<ResearchSystem>();
        foreach (Entity resident in residents)
        {
            if (IsStaffOf(resident, resident.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1))) continue;
            // A desk at home has no staff, so the study itself tells who works there.
            if (studies.SearchHumanResearch(resident)?.state == Research.State.Running && ResearchSystem.SearchAvailableLabAtHomeOf(resident) is { } desk)
            {
                resident.ai.bl[BKL.LAB_ENTITY_ID] = desk.id;
                continue;
            }
            if (!resident.ai.bl.ContainsKey(BKL.LAB_ENTITY_ID)) continue;
            resident.ai.bl.Remove(BKL.LAB_ENTITY_ID);
            Note("[BKL.LAB_ENTITY_ID を解除] " + resident.human.name);
        }
    }

    private bool IsStaffOf(Entity resident, long facilityId) =>
        world_.GetEntity(facilityId) is { isDestroyed: false, hasFacility: true } facility && facility.facility.IsAssigned(resident);

    /// <summary>Up to version 151, other flags told whether a carter fetches food.</summary>
    private void FixCartSettingOption()
    {
        if (SaveVersion > 151) return;
        foreach (Entity e in GetAll(ComponentType.AI, ComponentType.Resident))
        {
            int newValue = e.ai.bi.Get(BKI.TRANSPORT_CARGO_OPTION, 0) switch
            {
                0x4000 => ItemData.FLAG_TRANSPORT_FOOD,
                0x2000 => ItemData.FLAG_TRANSPORT_EXCEPT_FOOD,
                _ => -1,
            };
            if (newValue == -1) continue;
            e.ai.bi[BKI.TRANSPORT_CARGO_OPTION] = newValue;
            Note((newValue == ItemData.FLAG_TRANSPORT_FOOD ? "[運搬オプション値を修正 (食物)]  " : "[運搬オプション値を修正 (食物以外)] ") + e.human.name + " ");
        }
    }

    private void FixTooManyScriptsResidents()
    {
        foreach (Entity e in GetAll(ComponentType.Resident))
        {
            if (!e.hasAI || e.ai.scripts.Count <= MaxScripts) continue;
            e.ai.scripts.Clear();
            e.position.y = 0;
            (e.speed.vx, e.speed.vy, e.speed.vz) = (0, 0, 0);
            AISystem.ChangeState(e, HumanComponent.STATE_WANDER, 0);
            Note("[溜まり過ぎたスクリプトを削除] " + e.human.name);
        }
    }
}
