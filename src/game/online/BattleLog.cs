namespace game.multiplay;

/// <summary>A battle of the arena, as attacker or as defender. Both sides are described by a short text.</summary>
public sealed class BattleLog
{
    public enum LogType
    {
        Offence = 0,
        Defence = 1,
    }

    /// <summary>For so many hours a defeat can be avenged.</summary>
    public const int REVANGE_HOUR = 24;

    private const long HourMillis = 3_600_000;
    private const int Won = 1;

    public int vsFriendid_;
    public string? vsInfo_;
    public string? myInfo_;
    /// <summary>The opponent's team, as it was uploaded.</summary>
    public byte[]? data_;
    /// <summary>1 when the player has won; 0 when the player has lost, or the battle isn't over.</summary>
    public int result_;
    public int myScore_;
    public int vsScore_;
    /// <summary>The battle was a revenge, or has been avenged.</summary>
    public bool isRevenge_;
    public long timestamp_;
    public bool decision_;
    /// <summary>Whether the server knows of the attack.</summary>
    public bool sendLog_;
    public int key_;
    public LogType type_;
    /// <summary>Not seen by the player yet.</summary>
    public bool new_;
    public bool read_;
    /// <summary>What <see cref="vsInfo_"/> says.</summary>
    public BattleLogInfo vsBattleInfo_ = new("");

    public BattleLog()
    {
    }

    public BattleLog(LogType type) => type_ = type;

    /// <param name="entities">Has no effect.</param>
    public static string MakeInfo(Entity? leader, Entity[]? entities, string name, int rank, int win, int lose)
    {
        (int job, int gender, int weapon, int shield) = leader == null
            ? (0, 0, 0, 1)
            : (leader.human.jobId, leader.human.gender, leader.equip.weapon.id, leader.equip.shield.id);
        // A name can't have the characters by which the values are told apart.
        return "cn|" + string.Concat(name.Split(',', '|', '\n', '\r')) + "," + rank + "\njb|" + Pack(job, gender, weapon, shield) + "\nrs|" + Pack(win, lose);
    }

    public static string Pack(params object?[] values) => string.Join(',', values.Where(value => value != null));

    /// <summary>Reads <see cref="vsInfo_"/>. If that fails, <see cref="vsBattleInfo_"/> stays as it was: the battle still counts.</summary>
    public void UnpackInfo()
    {
        if (string.IsNullOrWhiteSpace(vsInfo_)) return;
        try
        {
            SetBattleInfo(vsInfo_);
        }
        catch (Exception e) when (e is FormatException or OverflowException or IndexOutOfRangeException)
        {
            Log.Info($"Opponent {vsFriendid_} can't be read.", e);
        }
    }

    public void SetBattleInfo(string text) => vsBattleInfo_ = new BattleLogInfo(text);

    /// <summary>How long the player can still avenge the defeat, in milliseconds.</summary>
    public long GetRevangeRemainTime() => decision_ || isRevenge_ || result_ == Won
        ? 0
        : Math.Max(timestamp_ + REVANGE_HOUR * HourMillis - AppData.GetTimeMillis(), 0);

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, vsFriendid_);
        StreamUtil.WriteString(stream, vsInfo_);
        StreamUtil.WriteString(stream, myInfo_);
        StreamUtil.Write(stream, data_, size: true);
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
        vsInfo_ = StreamUtil.ReadString(stream);
        myInfo_ = StreamUtil.ReadString(stream);
        data_ = StreamUtil.Read(stream, size: true);
        result_ = StreamUtil.ReadInt(stream);
        myScore_ = StreamUtil.ReadInt(stream);
        vsScore_ = StreamUtil.ReadInt(stream);
        isRevenge_ = StreamUtil.ReadBoolean(stream);
        timestamp_ = StreamUtil.ReadLong(stream);
        decision_ = StreamUtil.ReadBoolean(stream);
        sendLog_ = StreamUtil.ReadBoolean(stream);
        key_ = StreamUtil.ReadInt(stream);
        type_ = (LogType)StreamUtil.ReadInt(stream);
        new_ = StreamUtil.ReadBoolean(stream);
    }

    /// <summary>A player and the leader of the player's team.</summary>
    public struct BattleLogInfo
    {
        public string name_ = "";
        public int rank_ = 1;
        public int owerJobId_;
        public int gender_;
        public int weapon_;
        public int shild_ = 1;
        public int win_;
        public int lose_;

        /// <summary>Reads lines of a tag and its values, as <see cref="MakeInfo"/> writes them.</summary>
        public BattleLogInfo(string text)
        {
            foreach (string line in text.Split('\n'))
            {
                if (line.Split('|') is not [var tag, var list, ..]) continue;
                string[] values = list.Split(',');
                switch (tag)
                {
                    case "cn":
                        (name_, rank_) = (values[0], int.Parse(values[1]));
                        break;
                    case "jb":
                        (owerJobId_, gender_) = (int.Parse(values[0]), int.Parse(values[1]));
                        (weapon_, shild_) = (int.Parse(values[2]), int.Parse(values[3]));
                        break;
                    case "rs":
                        (win_, lose_) = (int.Parse(values[0]), int.Parse(values[1]));
                        break;
                }
            }
        }
    }
}
