using model.conquest;

namespace ecs;

/// <summary>How the members of a conquest set out, gather and go home. The same for caves and bosses.</summary>
internal static class ConquestParty
{
    /// <summary>The phase of a member who has arrived.</summary>
    private const int Arrived = 2;

    public static void Send(Conquest conquest)
    {
        foreach (Entity member in GetMembers(conquest))
        {
            member.human.FlagOn(HumanComponent.FLAG_CONQUEST);
            AIComponent ai = member.ai;
            ai.bl[BKL.CONQUEST_TYPE] = (int)conquest.type;
            ai.bl[BKL.CONQUEST_ID] = conquest.id;
            ai.bi[BKI.PRIORITY_STATE_BACK_UP] = ai.priorityState;
            ai.priorityState = ai.nextState = HumanComponent.STATE_CONQUERING;
        }
    }

    public static IEnumerable<Entity> GetMembers(Conquest conquest) =>
        conquest.EnumerateMembers().Where(member => member.IsAlive()).ToArray()!;

    private static bool HasArrived(Entity member) => member.ai is { state: HumanComponent.STATE_CONQUERING, phase: Arrived };

    public static int CountArrived(Conquest conquest) => GetMembers(conquest).Count(HasArrived);

    /// <summary>How many minutes it takes until the last member of the party arrives.</summary>
    public static int GetMinutesLeft(Conquest conquest) => GetMembers(conquest).Where(member => !HasArrived(member))
        .Select(member => AISystem.GetMinutesTo(member, conquest.xi, conquest.yi)).DefaultIfEmpty().Max();

    public static bool AreAllThere(Conquest conquest) => CountArrived(conquest) >= conquest.membersNum;

    /// <summary>The conquest that a creature is on; null when it's on none of this kind.</summary>
    public static int? GetConquestId(Entity member, Conquest.Type type) =>
        member.ai.bl.Get(BKL.CONQUEST_TYPE, defaultValue: -1) == (int)type ? member.ai.bl.GetInt(BKL.CONQUEST_ID, defaultValue: -1) : null;

    /// <summary>Lets a member go back to its own life.</summary>
    public static void Release(Entity member)
    {
        member.human.FlagOff(HumanComponent.FLAG_CONQUEST);
        AIComponent ai = member.ai;
        ai.priorityState = ai.bi.Pop(BKI.PRIORITY_STATE_BACK_UP, 0);
        ai.nextState = HumanComponent.STATE_THINKING;
        ai.RemoveAllCommands(command => command[0] == AISystem.SCR_STATE && command[AISystem.StateCommand.State] == HumanComponent.STATE_CONQUERING);
        ai.bl.Remove(BKL.CONQUEST_TYPE);
        ai.bl.Remove(BKL.CONQUEST_ID);
    }

    /// <summary>As <see cref="Release"/>, but a member who neither sleeps nor lies wounded also turns back at once.</summary>
    public static void SendHome(Entity member)
    {
        Release(member);
        AIComponent ai = member.ai;
        if (ai.state is HumanComponent.STATE_DOWN or HumanComponent.STATE_SLEEP) return;
        member.speed.vx = member.speed.vy = member.speed.vz = 0;
        ai.RemoveAllCommands(AISystem.SCR_MOVE_ROUTE);
        ai.RemoveAllCommands(AISystem.SCR_MOVE);
        ai.AddCommandState(HumanComponent.STATE_GATHER, 0);
    }

    /// <summary>Lets a party that was saved while it gathered go on gathering. False when the party has no members left.</summary>
    public static bool GatherAgain(Conquest conquest)
    {
        // Who was called to another party since, or home, would never come.
        conquest.memberIds?.RemoveAll(id => Worlds.Instance.Main.GetEntity(id) is { } member && GetConquestId(member, conquest.type) != conquest.id);
        // If all members have arrived already, the game was closed during their fight. That fight begins anew.
        if (AreAllThere(conquest) && GetMembers(conquest).FirstOrDefault() is { } member) member.ai.phase = AISystem.ConquestStep.Arrived;
        return conquest.membersNum > 0;
    }

    /// <summary>Keeps only the members who have arrived at the fight, and sends the others home.</summary>
    public static void LeaveOthersBehind(Conquest conquest)
    {
        foreach (Entity member in GetMembers(conquest))
        {
            if (HasArrived(member)) continue;
            conquest.memberIds!.Remove(member.id);
            SendHome(member);
        }
    }

    /// <summary>Removes a dead resident from the party of their conquest. Answers that conquest; null if there was none.</summary>
    public static T? Bury<T>(Entity dead, Conquest.Type type, IReadOnlyDictionary<int, T> conquests) where T : Conquest
    {
        dead.human.FlagOff(HumanComponent.FLAG_CONQUEST);
        T? conquest;
        if (dead.ai.bl.Get(BKL.CONQUEST_TYPE, defaultValue: -1) == (int)type)
        {
            conquests.TryGetValue((int)dead.ai.bl.Pop(BKL.CONQUEST_ID, defaultValue: -1), out conquest);
            dead.ai.bl.Remove(BKL.CONQUEST_TYPE);
        }
        else conquest = conquests.Values.FirstOrDefault(c => c.memberIds?.Contains(dead.id) == true);
        conquest?.memberIds?.Remove(dead.id);
        return conquest;
    }

    /// <summary>Throws somebody, or a chest, out to the side, but not into the sea. Answers how many frames the flight takes.</summary>
    public static int Throw(Entity e)
    {
        var from = new Vector3(e.position.x, e.position.y, e.position.z);
        int frames = Random.Rand(20, 40), dx = Random.Rand(10, 30), dz = Random.Rand(10, 30);
        Vector3 to = from + new Vector3(dx, 0, dz);
        MapComponent map = e.world.map;
        Location cell = e.world.GetSystem<CellSystem>().calcCell((int)to.x, (int)to.z, map.stepX, map.stepZ);
        Vector2D<int> shore = PathFindingSystem.FindShore(cell.x, cell.y);
        to += new Vector3((shore.x - cell.x) * map.stepX, 0, (shore.y - cell.y) * map.stepZ);
        if (e.hasProjectile) e.RemoveProjectile();
        e.AddProjectile(from, to, 1, 2 * frames, frames);
        e.world.CreateEffect(from.x, from.y + 10, from.z, EffectIds.SMOKE);
        return frames;
    }

    /// <summary>Lets a fallen resident lie where it lands.</summary>
    /// <param name="frames">Of the flight.</param>
    /// <param name="victor">Null when nobody knows who it was.</param>
    public static void LieDown(Entity resident, int frames, MonsterData? victor)
    {
        AISystem.RememberFall(resident, victor);
        resident.ai.AddCommandChangeAnime(AnimationSet.BEHAVIOR_DOWN);
        resident.ai.AddCommandWait(frames);
        resident.ai.AddCommandState(HumanComponent.STATE_DOWN, 0);
    }

    /// <summary>Takes members who no longer exist off the conquest's list.</summary>
    public static int RemoveMissing(Conquest conquest) => conquest.memberIds?.RemoveAll(Worlds.Instance.Main.IsNullOrDestroyed) ?? 0;

    public static void Save<T>(OutputStream stream, OrderedDictionary<int, T> conquests) where T : Conquest
    {
        StreamUtil.WriteInt(stream, conquests.Count);
        foreach ((int id, T conquest) in conquests)
        {
            StreamUtil.WriteInt(stream, id);
            StreamUtil.WriteObject(stream, conquest);
        }
    }

    public static void Load<T>(InputStream stream, OrderedDictionary<int, T> conquests) where T : Conquest, new()
    {
        conquests.Clear();
        for (int count = EntityUtil.ReadCount(stream); count > 0; count--)
        {
            int id = StreamUtil.ReadInt(stream);
            if (StreamUtil.ReadObject<T>(stream) is { } conquest) conquests[id] = conquest;
        }
    }

    public static void FixTownIds(IEnumerable<Conquest> conquests, IEnumerable<(int oldId, int newId)> pairs)
    {
        Conquest[] all = [.. conquests];
        foreach ((int oldId, int newId) in pairs)
            foreach (Conquest conquest in all)
                if (conquest.townId == oldId) conquest.townId = newId;
    }
}
