using java.io;
using lumet.tarn.ecs;
using lumet.tarn.util;
using main;

namespace game.multiplay;

/// <summary>A fight of the arena against another player: one that the player began, or one that was begun against the player.</summary>
public sealed class BattleLog
{
    public enum LogType
    {
        Offence = 0, Defence = 1,
    }

    public const int REVANGE_HOUR = 24, WON = 1;

    private const long HOUR_MS = 3_600_000;
    private const string NAME = "cn", JOB = "jb", RESULTS = "rs";

    /// <summary>Who stands behind a team: three lines of a tag and its values.</summary>
    public struct BattleLogInfo
    {
        public string name_ = "";
        public int rank_ = 1, owerJobId_, gender_, weapon_, shild_ = 1, win_, lose_;

        public BattleLogInfo(string text)
        {
            foreach (string line in text.Split('\n'))
            {
                string[] parts = line.Split('|');
                if (parts.Length < 2) continue;
                string[] values = parts[1].Split(',');
                switch (parts[0])
                {
                    case NAME: (name_, rank_) = (values[0], int.Parse(values[1])); break;
                    case JOB: (owerJobId_, gender_, weapon_, shild_) = (int.Parse(values[0]), int.Parse(values[1]), int.Parse(values[2]), int.Parse(values[3])); break;
                    case RESULTS: (win_, lose_) = (int.Parse(values[0]), int.Parse(values[1])); break;
                }
            }
        }
    }

    public int vsFriendid_, result_, myScore_, vsScore_, key_;
    public string? vsInfo_, myInfo_;
    /// <summary>The other team as the server gave it.</summary>
    public byte[]? data_;
    public bool isRevenge_, decision_, sendLog_, new_, read_;
    public long timestamp_;
    public LogType type_;
    public BattleLogInfo vsBattleInfo_ = new();

    public BattleLog() { }

    public BattleLog(LogType type) => type_ = type;

    /// <param name="leader">Who is shown for the team.</param>
    public static string MakeInfo(Entity? leader, List<Entity>? entities, string name, int rank, int win, int lose)
    {
        // What parts the values can't stand in a name.
        string plain = string.Concat(name.Split(',', '|', '\n', '\r'));
        (int job, int gender, int weapon, int shield) = leader == null ? (0, 0, 0, 1) : (leader.human.jobId, leader.human.gender, leader.equip.weapon.id, leader.equip.shield.id);
        return $"{NAME}|{plain},{rank}\n{JOB}|{Pack([job, gender, weapon, shield])}\n{RESULTS}|{Pack([win, lose])}";
    }

    public static string Pack(object?[] values) => string.Join(',', Array.FindAll(values, value => value != null));

    public void UnpackInfo()
    {
        if (!string.IsNullOrWhiteSpace(vsInfo_)) SetBattleInfo(vsInfo_);
    }

    public void SetBattleInfo(string text) => vsBattleInfo_ = new BattleLogInfo(text);

    /// <summary>How long the player may still take revenge, in milliseconds.</summary>
    public long GetRevangeRemainTime() =>
        decision_ || isRevenge_ || result_ == WON ? 0 : Math.Max(timestamp_ + REVANGE_HOUR * HOUR_MS - AppData.GetTimeMillis(), 0);

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, vsFriendid_);
        StreamUtil.WriteString(stream, vsInfo_);
        StreamUtil.WriteString(stream, myInfo_);
        StreamUtil.Write(stream, data_, true);
        StreamUtil.WriteInt(stream, result_);
        StreamUtil.WriteInt(stream, myScore_);
        StreamUtil.WriteInt(stream, vsScore_);
        StreamUtil.WriteBoolean(stream, isRevenge_);
        StreamUtil.WriteLong(stream, timestamp_);
        StreamUtil.WriteBoolean(stream, decision_);
        StreamUtil.WriteBoolean(stream, sendLog_);
        StreamUtil.WriteInt(stream, key_);
        StreamUtil.WriteInt(stream, (int)type_);
        StreamUtil.WriteBoolean(stream, new_);
    }

    public void Deserialize(InputStream stream)
    {
        vsFriendid_ = StreamUtil.ReadInt(stream);
        (vsInfo_, myInfo_) = (StreamUtil.ReadString(stream), StreamUtil.ReadString(stream));
        data_ = StreamUtil.Read(stream, true);
        (result_, myScore_, vsScore_) = (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream));
        (isRevenge_, timestamp_) = (StreamUtil.ReadBoolean(stream), StreamUtil.ReadLong(stream));
        (decision_, sendLog_) = (StreamUtil.ReadBoolean(stream), StreamUtil.ReadBoolean(stream));
        (key_, type_, new_) = (StreamUtil.ReadInt(stream), (LogType)StreamUtil.ReadInt(stream), StreamUtil.ReadBoolean(stream));
    }
}
