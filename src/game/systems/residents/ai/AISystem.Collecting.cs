/*
 * Sends a resident out to catch an insect or a fish, or to fetch an animal from a feeding spot,
 * and brings the result to the collector hall. DecideCollecting picks a spot, stores its id on the
 * blackboard and changes the state; from then on UpdateCollecting acts according to ai.phase.
 * OnTheWay and Carrying are waiting phases: updates return at once until the queued movement has
 * set the next phase. The catch and its success are drawn on arrival, before the work, and kept on
 * the blackboard. An animal is remembered there by its id, while a caught product goes into
 * Carried, so ExitCollecting has to clear up both.
 */
using lumet.tarn.ai;
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Mornings with the net and the rod, for the realm's collection.
public sealed partial class AISystem
{
    /// <summary>
    /// The order matters: UpdateCollecting ignores values below Go and above AtHall, and customers
    /// are kept waiting from Arrived onwards.
    /// </summary>
    private static class CollectingStep { public const int Go = 0, OnTheWay = 1, Arrived = 2, Collecting = 3, Caught = 4, Carrying = 5, AtHall = 6; }

    /// <summary>
    /// How many frames before the draw animation the bite animation starts; see Collect.
    /// </summary>
    private const int FishingStartFrames = 10;

    private static readonly Occupation collecting_ = new(STATE_COLLECTING, "収集中")
    {
        IsDuty = true,
        KeepsCustomersWaiting = static ai => ai.phase > CollectingStep.OnTheWay,
        GivesWayTo = Occupation.Calls.None,
        Enter = static (ai, e) => ai.EnterCollecting(e),
        Update = static (ai, e) => ai.UpdateCollecting(e),
        Exit = static (ai, e) => ai.ExitCollecting(e),
    };

    /// <summary>
    /// Returns false without changing anything when the hour, the resident, the hall or the spots
    /// don't allow an outing.
    /// </summary>
    public static bool DecideCollecting(Entity e)
    {
        if (!apdat_.IsHourBetween(7, 13)) return false;
        int category = GetSpotCategory(e);
        // The spot is chosen last, so nothing is searched or drawn for a resident without a
        // category or a realm without a hall.
        if (category == -1 || GetSystem().SearchCollectorHall() == null || GetSystem().ChooseSpot(e, category) is not { } spot)
            return false;
        // This has to be stored before the state changes, because EnterCollecting leaves the state
        // again when the key is missing.
        e.ai.bl[BKL.COLLECTING_SPOT_ENTITY_ID] = spot.id;
        ChangeState(e, STATE_COLLECTING, 0);
        return true;
    }

    /// <summary>
    /// The house goes before the skill: the owner of an insectarium looks for insects even with the
    /// taming skill. A collectable house of another category falls through to the skill, and -1
    /// means that the resident doesn't collect.
    /// </summary>
    private static int GetSpotCategory(Entity e)
    {
        if (e.resident?.houseData is { } house && house.Check(HouseData.FLAG_COLLECTABLE))
            switch (house.category)
            {
                case HouseData.CATEGORY_INSECTARIUM:
                    return MapChipData.CATEGORY_INSECT_SPOT;
                case HouseData.CATEGORY_AQUARIUM:
                    return MapChipData.CATEGORY_FISHING_SPOT;
            }
        return HasSkill(e, SkillData.TYPE_TAMING) ? MapChipData.CATEGORY_FEED : -1;
    }

    /// <summary>
    /// Insect and fishing spots must belong to the resident's own town, whereas feeding spots are
    /// left to AnimalSystem. Coming from DecideCollecting, e.resident can't be null below, since
    /// those two categories are found by way of the resident's house.
    /// </summary>
    private Entity? ChooseSpot(Entity e, int category)
    {
        if (category == MapChipData.CATEGORY_FEED) return world_.GetSystem<AnimalSystem>().SearchFeedWithAnimals(true);
        Entity[] spots =
        [
            .. world_.GetSubSet(ComponentType.Facility).entities
                .Where(spot => spot.facility.belongTown == e.resident.town && IsChipOf(spot, category)),
        ];
        return spots.Length == 0 ? null : Random.Pick(spots);
    }

    /// <summary>The better somebody gathers, the more often collecting succeeds.</summary>
    public static bool DecideToCollectSuccessfully(Entity e) => Random.Hits(Graph.Easing(
        Define.COLLECTION_SUCCESS_RATE[0], Define.COLLECTION_SUCCESS_RATE[1], Define.GATHERING_PARAM_VALUE_OF_COLLECTION_MAX_SUCCESS_RATE,
        Param.GetValue(e, Param.Gathering)));

    /// <summary>Settles before the work whether anything will come of it.</summary>
    private static void DecideCollectingOutcome(Entity e, string occupation)
    {
        bool succeeds = DecideToCollectSuccessfully(e);
        // 0 stands for success and 1 for failure, the reverse of what the key's name suggests.
        // HasCollectedInVain reads it the same way.
        e.ai.bi[BKI.IS_SUCCESSFUL_COLLECTING] = succeeds ? 0 : 1;
        if (Config.DEBUG)
            Log.Info($"[{occupation}] {e.human.name} {(succeeds ? "成功" : "失敗")} (採集 {Param.GetValue(e, Param.Gathering)} / 999)");
    }

    /// <summary>
    /// A missing entry counts as failure, so an outcome must have been drawn for anything to be
    /// caught.
    /// </summary>
    private static bool HasCollectedInVain(Entity e) => e.ai.bi.Get(BKI.IS_SUCCESSFUL_COLLECTING, 1) != 0;

    /// <summary>
    /// At a feeding spot the time is 0, so Collect finishes on its first update. Elsewhere
    /// COLLECT_DATA_ID must be set first, or row 0 would decide the time.
    /// </summary>
    public static int CalcCollectingTimeFrame(Entity e, Entity spot) => IsChipOf(spot, MapChipData.CATEGORY_FEED)
        ? 0
        : Data.collectionData[e.ai.bi.Get(BKI.COLLECT_DATA_ID, 0)].craftTimeSeconds * FramesPerSecond;

    public void EnterCollecting(Entity e)
    {
        if (!e.ai.bl.ContainsKey(BKL.COLLECTING_SPOT_ENTITY_ID)) ToNextStateImmediate(e, 0);
    }

    public void UpdateCollecting(Entity e)
    {
        AIComponent ai = e.ai;
        // The waiting phases end by themselves when the movement sets the next one. Acting here
        // would queue the same walk again on every update.
        if (ai.phase is CollectingStep.OnTheWay or CollectingStep.Carrying or > CollectingStep.AtHall or < CollectingStep.Go) return;
        Entity? spot = Find(e, BKL.COLLECTING_SPOT_ENTITY_ID);
        // The hall comes before the test for the spot: with the catch in hand the spot is no
        // longer needed, and its removal mustn't stop the delivery.
        if (ai.phase == CollectingStep.AtHall) Deliver(e);
        else if (spot == null) ToNextStateImmediate(e, 0);
        else
            switch (ai.phase)
            {
                case CollectingStep.Go:
                    Vector3 place = FacilitySystem.GetUserPosition(spot);
                    WalkTo(e, (int)place.x, (int)place.z, CollectingStep.Arrived);
                    ai.phase = CollectingStep.OnTheWay;
                    break;
                case CollectingStep.Arrived:
                    StartCollecting(e, spot);
                    break;
                case CollectingStep.Collecting:
                    Collect(e, spot);
                    break;
                case CollectingStep.Caught:
                    Catch(e, spot);
                    break;
            }
    }

    private void StartCollecting(Entity e, Entity spot)
    {
        AIComponent ai = e.ai;
        int category = spot.mapChip.data.category;
        // A feeding spot has neither a row nor a drawn outcome; there Catch succeeds if it finds
        // an animal nearby.
        if (category != MapChipData.CATEGORY_FEED)
        {
            if (ChooseCatch(spot, category == MapChipData.CATEGORY_INSECT_SPOT ? CollectionData.CATEGORY_INSECT : CollectionData.CATEGORY_FISH)
                is not { } data)
            {
                ToNextStateImmediate(e, 0);
                return;
            }
            // Collect takes its duration from this row, and Catch creates the product from it.
            ai.bi[BKI.COLLECT_DATA_ID] = data.id;
            DecideCollectingOutcome(e, "収集");
        }
        ShowTool(e, category switch
        {
            MapChipData.CATEGORY_INSECT_SPOT => EquipData.FLAG_BUTTERFLY_NET,
            MapChipData.CATEGORY_FISHING_SPOT => EquipData.FLAG_FISHING_ROD,
            _ => EquipData.FLAG_FISHING_NET,
        });
        ai.AddCommandRotate(FacilitySystem.GetUserDirection(spot));
        ai.AddCommandFukidashi(BalloonFlags.Collecting);
        if (category == MapChipData.CATEGORY_FISHING_SPOT)
        {
            ai.AddCommandPlayAnime(BEHAVIOR_FISHING_START);
            ai.AddCommandChangeAnime(BEHAVIOR_FISHING_WAIT);
        }
        else
            ai.AddCommandChangeAnime(category == MapChipData.CATEGORY_FEED ? BEHAVIOR_ATTACK : spot.facility.data.motion);
        ai.bi[BKI.COLLECTING_FRAME] = 0;
        ai.phase = CollectingStep.Collecting;
    }

    /// <summary>
    /// Chooses at random what somebody catches at a spot. It's something that lives on the ground of the spot's area, up to the area's level, or else rubbish.
    /// </summary>
    private CollectionData? ChooseCatch(Entity spot, int category)
    {
        // Rows are tried in table order, each with its own draw, and the first hit wins. A row
        // further down therefore gets its chance only if the fitting rows above it have missed.
        // Terrain -1 fits any ground.
        if (GetAreaData(spot) is not { } area) return null;
        if (Array.Exists(Data.terrainData, row => row?.type == area.terrain))
            foreach (CollectionData? row in Data.collectionData)
                if (row != null && row.category == category && (row.terrain == -1 || row.terrain == area.terrain)
                    && row.areaLevel <= area.level && Random.Hits(row.rate))
                    return row;
        // Reached when no row hits or the area's terrain isn't in the table. Without a rubbish row
        // of this category the result is null, and StartCollecting gives up the outing.
        return Array.Find(Data.collectionData, row => row != null && row.category == category && row.Check(CollectionData.FLAG_MISS));
    }

    private static void Collect(Entity e, Entity spot)
    {
        BlackboardInt memory = e.ai.bi;
        // With a time of 600 and a draw animation of 40 frames, draw is 560: the bite shows at
        // frame 550 and the draw at 560, so that the pull ends with the work.
        int time = CalcCollectingTimeFrame(e, spot), frame = memory.Get(BKI.COLLECTING_FRAME, 0);
        if (IsChipOf(spot, MapChipData.CATEGORY_FISHING_SPOT))
        {
            int draw = time - GetAnimationLength(e, BEHAVIOR_FISHING_DRAW);
            // Equality starts each animation once instead of restarting it on every frame. If the
            // time is too short, the value would be negative and the animation is left out.
            if (frame + FishingStartFrames == draw) Animate(e, BEHAVIOR_FISHING_CAUGHT);
            else if (frame == draw) Animate(e, BEHAVIOR_FISHING_DRAW);
        }
        memory[BKI.COLLECTING_FRAME] = ++frame;
        // The count has to exceed the time: at 600 the work ends on the 601st update, at 0 on the
        // first.
        if (frame <= time) return;
        PutToolAway(e);
        e.ai.phase = CollectingStep.Caught;
    }

    private void Catch(Entity e, Entity spot)
    {
        AIComponent ai = e.ai;
        // The hall may have gone since the decision, so it's looked up again before anything is
        // taken or created.
        if (SearchCollectorHall() is not { } hall) ToNextStateImmediate(e, 0);
        else if (IsChipOf(spot, MapChipData.CATEGORY_FEED))
        {
            AnimalSystem animals = world_.GetSystem<AnimalSystem>();
            // Others may have taken the animals in the meantime; then the resident goes on to its
            // next state empty-handed.
            if (animals.GetNearestAnimal(e.cell.xi, e.cell.yi, forZoo: true) is not { } animal)
            {
                ToNextStateImmediate(e, 0);
                return;
            }
            TakeAnimal(e, animal);
            animals.CaptureAnimal(animal);
            ai.AddCommandMoveRoute(hall.position);
            ai.AddCommandPhase(CollectingStep.AtHall);
            ai.phase = CollectingStep.Carrying;
        }
        else if (HasCollectedInVain(e))
        {
            FukidashiSystem.Say(e, BalloonFlags.Failure);
            ChangeState(e, STATE_THINKING, 0);
        }
        else
        {
            // Held in Carried, the catch is found by Deliver and by DropGatherableIfCarrying on
            // leaving.
            Carried(e) = CreateCatch(e, ai.bi[BKI.COLLECT_DATA_ID]);
            Carry(e, CollectingStep.AtHall);
            ai.phase = CollectingStep.Carrying;
        }
    }

    /// <summary>Puts a tame animal on a resident's shoulders.</summary>
    private static void TakeAnimal(Entity e, Entity animal)
    {
        // Deliver and ReleaseAnimal find the animal through this id; it's never put into Carried
        // here.
        e.ai.bl[BKL.ANIMAL_ENTITY_ID] = animal.id;
        animal.position.parent = e;
        animal.Hide();
        StopAndForget(animal);
        ChangeState(animal, MonsterComponent.STATE_CARRIED, 0);
        // The animal itself is hidden, so the person's lift picture has to show it.
        e.human.imgIds[IMG_LIFT] = animal.monster.data.img;
        Animate(e, BEHAVIOR_LIFT_ANIMAL);
    }

    private static Entity CreateCatch(Entity e, int dataId)
    {
        PositionComponent position = e.position;
        Entity product = e.world.CreateProduct(position.x, position.y, position.z, (int)DataTypes.Collection, dataId, 1);
        ModifyAnimatinSystem.PopIn(product);
        ShowResult(product, EffectComponent.TYPE_GET_COLLECTION, 1, dataId);
        ShowEffect(product, EffectIds.KIRAKIRA, 5);
        if (!product.hasGatherable) product.AddGatherable(e, GatherableComponent.LifeFrames, null);
        return product;
    }

    /// <summary>
    /// Looks at the cell where the resident really stands. Away from the hall, it sets out again
    /// with whatever it still has, or gives up if there's no hall or no load.
    /// </summary>
    private void Deliver(Entity e)
    {
        AIComponent ai = e.ai;
        Entity? animal = Find(e, BKL.ANIMAL_ENTITY_ID);
        if (IsChipOf(GetChip(e), MapChipData.CATEGORY_COLLECTOR_HALL))
        {
            // An animal that is still alive, without garbage and on the blackboard when the state
            // ends is let go by ReleaseAnimal.
            if (animal != null) world_.Send(EventType.Dropoff, animal);
            ChangeState(e, STATE_THINKING, 0);
        }
        else if (SearchCollectorHall() is not { } hall) ToNextStateImmediate(e, 0);
        else if (Carried(e) is { isDestroyed: false, hasProduct: true })
        {
            Carry(e, CollectingStep.AtHall);
            ai.phase = CollectingStep.Carrying;
        }
        else if (animal != null)
        {
            ai.AddCommandMoveRoute(hall.position);
            ai.AddCommandPhase(CollectingStep.AtHall);
            ai.phase = CollectingStep.Carrying;
        }
        else ChangeState(e, STATE_THINKING, 0);
    }

    /// <summary>
    /// Also runs when the outing is broken off, so it can't assume that anything was caught. The
    /// keys are removed so that the next outing doesn't start with an old spot, row or outcome.
    /// </summary>
    public void ExitCollecting(Entity e)
    {
        DropGatherableIfCarrying(e);
        ReleaseAnimal(e);
        BlackboardInt memory = e.ai.bi;
        memory.Remove(BKI.COLLECTING_FRAME);
        memory.Remove(BKI.COLLECT_DATA_ID);
        memory.Remove(BKI.IS_SUCCESSFUL_COLLECTING);
        e.ai.bl.Remove(BKL.COLLECTING_SPOT_ENTITY_ID);
    }

    /// <summary>An animal that is still carried runs away.</summary>
    private static void ReleaseAnimal(Entity e)
    {
        // An animal with garbage is already on its way out and gets no second effect. The id is
        // forgotten in either case.
        if (Find(e, BKL.ANIMAL_ENTITY_ID) is { isDestroyed: false, hasGarbage: false } animal)
        {
            ShowEffect(animal, ResEffect.Images.Puff, 50);
            animal.AddGarbage(1);
        }
        e.ai.bl.Remove(BKL.ANIMAL_ENTITY_ID);
    }
}
