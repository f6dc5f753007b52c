/*
 * Keeps the mission the player has taken on and changes the missions when the day does. The chosen
 * mission's id and the day it belongs to live in the save's ints, so Init can show the bar of a
 * mission taken on earlier. Other code reports events through the static CheckAndAddPoint, which
 * hands them to the instance that Init registered last. Update compares the days and calls
 * ResultAndStart, while MissionClearCheck has to be called from outside to give rewards.
 */
using System.Globalization;

namespace ecs;

/// <summary>The day's missions. The player takes on one at a time, and only that one makes progress.</summary>
[NotSerialized]
public sealed class MissionSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IPausable
{
    private const int NONE = -1;
    private const int EventFailed = 60, EventRewardMessage = 3, MissionBarType = 5;

    private static MissionSystem? missionSys_;

    private int loopCounter_;

    private static int[] Save => apdat_.save.ints!;

    public int challengingMissionDataId => Save[AppData.SAVEI_CHALLENGE_MISSION_ID];

    /// <summary>
    /// The cast to uint turns -1 into a huge number, so one comparison rejects both NONE and ids
    /// past the end of the table.
    /// </summary>
    public MissionData? challengingMissionData =>
        (uint)challengingMissionDataId < (uint)Data.missionData.Length ? Data.missionData[challengingMissionDataId] : null;

    public bool isChallenging => challengingMissionDataId != NONE;

    public bool IsChallengingMission(int dataId) => challengingMissionDataId == dataId;

    public void Init(World world)
    {
        missionSys_ = this;
        loopCounter_ = 0;
        InfoSystem info = world.GetSystem<InfoSystem>();
        if (isChallenging) info.AddPopupBar(info.CreateMissionBar(""));
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // The remainder takes the counter back to 0 before it can overflow. The first two updates
        // after Init skip the day check, and the third is the first to make it.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        // The test is for a different day, not a later one, so a day number that goes down ends
        // the day too.
        if (loopCounter_ > 2 && AppData.GetDayNumber() != Save[AppData.SAVEI_MISSION_DATE]) ResultAndStart();
    }

    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g) { }

    /// <summary>Reports what has happened, for the mission that may be about it.</summary>
    public static void CheckAndAddPoint(int type, int add, int target)
    {
        // Reports that come before Init or during a pause are lost, not kept for later.
        if (missionSys_ is { enabled: true } system) system._CheckAndAddPoint(type, add, target);
    }

    public void _CheckAndAddPoint(int type, int add, int target)
    {
        // With a condTarget of 7, a report for target 8 adds nothing. With NONE, the type alone
        // decides.
        if (challengingMissionData is { IsOpen: true, IsComplete: false } mission && mission.condType == type
            && (mission.condTarget == NONE || mission.condTarget == target))
            mission.AddNowValue(add);
    }

    /// <summary>From now on only the given mission makes progress.</summary>
    public void Challenge(MissionData mission)
    {
        InfoSystem info = world_.GetSystem<InfoSystem>();
        Save[AppData.SAVEI_CHALLENGE_MISSION_ID] = mission.id;
        // The old bar is searched by type, because the id already names the new mission and this
        // class's DropPopupBar() would look for that one's bar.
        info.DropPopupBar(info.SearchPopupBarTypeOf(MissionBarType));
        info.AddPopupBar(info.CreateMissionBar(""));
        apdat_.ReserveAutoSave();
    }

    /// <summary>Ends the missions that have been achieved, and gives the player their rewards.</summary>
    public void MissionClearCheck()
    {
        foreach (MissionData? mission in Data.missionData)
        {
            // Reaching the border is enough: with a clearBorder of 5, a nowValue of 4 is skipped
            // and 5 is rewarded. Empty slots of the table are skipped as well.
            if (mission is not { IsOpen: true, IsComplete: false } || mission.nowValue < mission.clearBorder) continue;
            mission.Complete();
            apdat_.Push(new GetEvent(GetEventType.Item, mission.rewardId, mission.rewardAmount, EventRewardMessage) { Source = Language.LT("ミッション達成!") });
            // Has to come before the id is cleared, since the bar is looked up through
            // challengingMissionData, which is null from then on.
            DropPopupBar();
            Save[AppData.SAVEI_CHALLENGE_MISSION_ID] = NONE;
            Save[AppData.SAVEI_MISSION_TOTAL_CLEAR]++;
        }
    }

    /// <returns>How many of today's missions are complete, and how many there are.</returns>
    public static (int Complete, int All) ToDayMissionCount() =>
        (Data.missionData.Count(mission => mission is { IsOpen: true, IsComplete: true }), Data.missionData.Count(mission => mission is { IsOpen: true }));

    /// <summary>Ends a day, and opens the missions of the next one.</summary>
    public void ResultAndStart()
    {
        if (challengingMissionData is { IsComplete: false })
        {
            // Reads the day that has ended from the save, so it must run before SAVEI_MISSION_DATE
            // is overwritten below. A tab joins month and day: 5 March gives "3", tab, "5".
            apdat_.ExecUnasked(EventFailed,
                DateTimeOffset.FromUnixTimeSeconds(AppData.GetDateForDayNumber(Save[AppData.SAVEI_MISSION_DATE])).ToLocalTime()
                    .ToString("M\td", CultureInfo.InvariantCulture));
            DropPopupBar();
        }
        Save[AppData.SAVEI_CHALLENGE_MISSION_ID] = NONE;
        // From here on the saved day equals today, which keeps Update from ending the day again on
        // its next call.
        Save[AppData.SAVEI_MISSION_DATE] = AppData.GetDayNumber();
        foreach (MissionData? mission in Data.missionData)
            if (mission == null) continue;
            else if (apdat_.CheckTerm(mission.challengeScr, allowNoTerm: true)) mission.StartMission();
            else mission.CloseMission();
    }

    public void DropPopupBar()
    {
        InfoSystem info = world_.GetSystem<InfoSystem>();
        info.DropPopupBar(info.SearchMissionBar(challengingMissionData));
    }
}
