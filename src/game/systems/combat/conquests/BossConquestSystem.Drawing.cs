/*
 * Advances boss conquests and draws their marks on the map. Update counts time and, once per
 * picture, lets the steps for victory, the call to battle and the way back run before it places
 * the gathering flags. DrawDynamic draws the boss buttons and party marks, and Draw adds the start
 * and cancel choices. Both take the button's height from GetButtonY, so the choices move along
 * with the button.
 */
using model.conquest;
using resource;
using State = model.conquest.BossConquest.State;

namespace ecs;

public sealed partial class BossConquestSystem
{
    private const int GatheringObjectId = 59;

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Wraps to 0 on reaching int.MaxValue, so it never turns negative.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        // Stands before the return below because the choices' time on screen is counted in
        // updates, not in pictures.
        buttons_.Update();
        // Several updates may run before a picture is drawn, but what follows is needed once for each picture.
        if (frameCount != 0) return;
        TellOfVictory();
        CallPlayer();
        GoBack();
        // Compares by number, so the order of the State values matters: those from
        // WaitingForMember upwards get a flag.
        foreach (BossConquest conquest in bossConquestTable_.Values)
            if (conquest.state >= (int)State.WaitingForMember && conquest.boss is { isDestroyed: false, hasDepth: true } boss)
                DrawGatheringPlace(boss);
    }

    private void DrawGatheringPlace(Entity boss)
    {
        PositionComponent position = boss.position;
        float z = position.z + world_.map.stepZ;
        Pos seen = AppData.ToScreenPos(world_, position.x, position.y, z);
        // Despite its name, a true result here means that the flag can be seen and is drawn.
        if (!apdat_.IsInOffscreen(seen.x, seen.y - 30, 60, 30)) return;
        // Sorted relative to the boss: with depth 200 and extra 5 the flag gets 215.
        apdat_.InsertZSortObject(
            GatheringObjectId, AppData.RSRES_BUILDING, boss.depth.depth + boss.depth.extra + 10, ResBuilding.TargetFlag, loopCounter_, seen.x, seen.y);
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        if (ConquestButtons.AreHidden(world_)) return;
        foreach (BossConquest conquest in bossConquestTable_.Values)
        {
            if ((State)conquest.state is not (State.Found or State.WaitingForMember) || conquest.boss is not { isDestroyed: false } boss)
                continue;
            DrawConquestButton(g, conquest, boss);
            // A boss that is merely found shows its button only; members and gathering plates need
            // a party.
            if (conquest.state != (int)State.WaitingForMember) continue;
            ConquestButtons.DrawMembers(g, conquest);
            ConquestButtons.DrawGathering(g, conquest, AppData.ToScreenPos(boss, offsetsByCamera: true));
        }
    }

    private void DrawConquestButton(Graphics g, BossConquest conquest, Entity boss)
    {
        Pos pos = AppData.ToScreenPos(boss, offsetsByCamera: true);
        buttons_.Draw(g, conquest, pos.x, GetButtonY(boss, pos), ButtonIds.Boss);
    }

    /// <summary>
    /// The button bobs by one pixel every ten updates: a counter of 25 gives 2 % 2 = 0, one of 37
    /// gives 3 % 2 = 1.
    /// </summary>
    private int GetButtonY(Entity boss, Pos pos) => pos.y - ConquestButtons.GetHeight(boss) + loopCounter_ / 10 % 2;

    public bool NeedsDraw() => enabled_ && apdat_.IsTopForm(AppData.FORMID_GAME) && !ConquestButtons.AreHidden(world_);

    public void Draw(Graphics g)
    {
        foreach (BossConquest conquest in bossConquestTable_.Values)
        {
            // Passes each gathering conquest on; DrawChoices itself drops those whose button
            // wasn't touched.
            if (conquest.state != (int)State.WaitingForMember || conquest.boss is not { isDestroyed: false } boss) continue;
            Pos pos = AppData.ToScreenPos(boss, offsetsByCamera: true);
            buttons_.DrawChoices(g, conquest, pos.x, GetButtonY(boss, pos));
        }
    }
}
