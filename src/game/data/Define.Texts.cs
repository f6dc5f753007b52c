namespace ext.util;

// Texts shown to the player. They are keys: whoever shows them translates them first.
public static partial class Define
{
    // The extra buttons at the left edge of the map

    public static readonly string[] EX_CONTENTS_TEXT =
    [
        "ｱﾌﾟﾘ紹介<br><pic=money>GET",
        "お得情報<br><pic=money>GET",
        "撮影ｼｪｱ<br><pic=money>GET",
        "新作<br>ゲーム",
        "",
        "",
        "",
        "国王の<br>相談室",
        "",
    ];

    // The town that a facility belongs to, and the king's name

    public const string BELONG_TOWN_SELECT_EXPLAIN = "ﾚﾍﾞﾙｱｯﾌﾟなどの際に所属した街から<br>費用が引かれます。<br>ﾚﾍﾞﾙ上限は所属ﾀｳﾝﾎｰﾙから算出されます。";
    public static readonly string[] DEFAULT_KING_NAME = ["国王たろう", "国王はな子"];

    // Build menu

    public static readonly string[] BUILD_TAB_NAMES = ["環境", " 資源", " 設備", " 室内"];

    // Commands on the map, and screenshots

    public const string DESTRUCT_COMMAND_EXPLAIN = "施設を撤去します";
    public const string REPLACE_COMMAND_EXPLAIN = "施設を入れ替えます";
    public const string SCREENSHOT_SHARE_TEXT = "Velmoriaで王国を作っているよ。一緒に冒険しよう。<br>#Quorvane<br>";
    public const string SCREENSHOT_DRAW_TEXT = "王国を撮影して<br>SNSでシェアしよう";

    // Giving up a boss battle, and the ranking by battle points

    public const string BOSS_BATTLE_GIVE_UP_DIALOG_TEXT = "戦闘を取りやめて撤退します<br>※宝箱は獲得できません";
    public const string BATTLE_SCORE_RANKING_EXPLAIN = "ﾊﾞﾄﾙﾎﾟｲﾝﾄを1日1回登録して<br>ﾗﾝｷﾝｸﾞ上位を目指そう!<br>ﾓﾝｽﾀｰを倒すとﾎﾟｲﾝﾄが貯まるよ!<br>※結果発表は、翌日になります。";
    public const string BATTLE_SCORE_RANKING_EXPLAIN_2 = "ﾀﾞﾒｰｼﾞを与えるとﾎﾟｲﾝﾄUP<br>ﾀﾞﾒｰｼﾞを受けるとﾎﾟｲﾝﾄDown<br>うまく戦って高得点を目指そう<br>翌日に報酬をもらってね";

    // Boss-battle retries, campaign, presents for a town, and research

    public const string BOSS_BATTLE_RETRY_DIALOG_TEXT = "全員復活して途中から<br>再挑戦しますか<br><pic=money><0>";
    public const string CAMPAIGN_UNDER_TEXT = "ﾌﾚﾝﾄﾞと討伐数をｼｪｱできます。<br>全ﾓﾝｽﾀｰを倒して賞品をもらおう";
    public const string ITEM_ADD_TO_TOWN_SELECT_EXPLAIN = "取得したアイテムを与える街を選んで下さい。<br>アイテム倉庫にしまわれます。<br>溢れた分は受け取れないので注意してください。";
    public const string DLG_RESEARCH_CANCEL_TEXT = "担当を取り消しますか<br>※溜めたポイントはなくなります";
    public const string DLG_RESEARCH_REMOVE_TEXT = "担当中の研究がリセットされます。<br>よろしいですか";

    // The outcome of a cave conquest

    public const string DUNGEON_VICTORY_POPUP_TEXT = "<0>さん  洞窟撃破!";
    public const string DUNGEON_LOSE_POPUP_TEXT = "<0>さん  洞窟で敗北…";

    // Friends

    public const string FRIEND_CALL_EMPTY_TEXT = "他のプレイヤーとフレンドに<br>なると討伐で協力してもらえるよ<br>「ﾌﾚﾝﾄﾞ郵便局」に行ってみよう!";

    // Arena

    public const string PVP_BATTLE_RANDOM_KICK = "対戦をお断りします。<br>よろしいですか。";

    // Masters and those who learn from them

    public const string INHERIT_EXPLAIN = "経験値を<0>%受け継ぎます。<br>同じ職業だと<1>%ボーナス";
    public const string INHERIT_MASTER_EXPLAIN = "能力と経験値を他の住民に渡します。<br>設定すると街に戻せなくなります。";
    public const string INHERIT_MASTER_DIALOG = "師匠に設定します。<br>※街に戻せなくなります。";

    // Eggs and monster farm

    public static readonly string[] BORN_POSSIBILITY_TEXT = ["低", " 中", " 高", " 無"];
    public const string MONSTER_FARM_REMOVE_TEXT = "<0>は<br>荒野に去っていきました";

    // Adventurers, and the gauge of fast-forward

    public const string ADVENTURER_RETURN_POPUP_TEXT = "冒険者 <0>さん 滞在を終え帰国";
    public const string ADVENTURER_DOWN_POPUP_TEXT = "冒険者 <0>さん 力尽きました…";
    public const string HIGHSPEED_MODE_RECOVERY_TEXT = "<pic=money><0>を使用して<br>ゲージを回復しますか?";

    // Surprise battles, the glint shop's shelves, and dispatched residents

    public static readonly string[] GUERRILLA_DUNGEON_DIFFICULTY = ["やさしい", "ふつう", "むずかしい", "さいきょう"];
    public static readonly string[] GUERRILLA_DUNGEON_REAWRD = ["ふつう", "そこそこ", "良い", "豪華"];
    public static readonly string[] SHOP_CONTENT_NAME = ["ボーナス", "課金", "ダイヤ", "ポイント", "特別アイテム(全体用)", "特別アイテム(個別)"];
    public const string GUERRILLA_DADOD_DUNGEON_APPEAR_POPUP_TEXT = "ペルゾダンジョンが出現しました";
    public const string GUERRILLA_DADOD_DUNGEON_DISAPPEAR_POPUP_TEXT = "ペルゾダンジョンが消滅しました";
    public const string MONSTER_GET_EXP_TEXT = "参加モンスターが経験値 <0> GET!";
    public const string DISPATCH_CANCEL_CONFIRM_TEXT = "派遣をキャンセルしますか?";

    // Skills and boss-battle bonus chances

    public static readonly string[] SKILL_INVOCATION_LEVEL_STRS = ["高め", "普通", "低め"];
    public static readonly string[] BOSS_BATTLE_BONUS_CHANCE_NAMES = ["", "経験値2倍チャンス!", "宝箱大発生チャンス!"];

    // Monster farm and relocation shop

    public const string INTO_MONSTER_FARM_CONFIRM_TEXT = "<0> を<br>モンスター牧場へ入れますか?";
    public const string RELOCATION_EXPLAIN = "設定すると他の街で呼ぶまで<br>街からいなくなります";
    public const string RELOCATOR_DETAIL_EXPLAIN = "呼び出すには空きのある<br>タウンホールを選択してください";

    // Areas

    public const string CLOSE_AREA_DIALOG_TEXT = "このエリアのボスを塞ぎますか?<br>エリアは再び雲に覆われます。";

    // Small messages, surveys and collections

    public const string EQUIP_EXCHANGE_POPUP_TEXT = "色んな装備を集めて交換してね";
    public const string JOB_SHOP_POPUP_TEXT = "曜日によって職業が変わります。";
    public const string REPELLED_ENEMY_ATTACK_POPUP_TEXT = "襲撃が収まりました。";
    public const string MONSTER_SKILL_EXPLAIN = "ﾗﾝｸで技装備枠が増加します";
    public static readonly string[] SURVEY_SUCCESS_COMMENTS =
    [
        "はりきって調査した所…",
        "ルンルン気分で調査した結果",
        "調子がいい状態で調査した結果",
        "ノリノリで調査した所…",
        "朝の占いは凶でしたが…なんと",
        "元気よく調査した所…",
        "たまに逆立ちして調査した所",
        "諦めて帰ろうとした所…なんと",
        "奇跡につぐ奇跡が起き…",
        "なんと出かけてすぐに",
        "なんということでしょう…",
        "こんな奇跡は初めて…",
        "やりました！",
        "勢いよく出かけた結果…",
        "気合を入れて調査した結果",
        "",
    ];
    public static readonly string[] SURVEY_FAILURE_COMMENTS =
    [
        "はりきってたが靴ひもがほどけ…",
        "途中で突き指をした結果…",
        "ノリにのりまくって調査した所…",
        "大成功だ!と豪語して出た所…",
        "途中崖から落ちてしまった結果…",
        "気づいたらまだベッドにいた所…",
        "寝不足のまま挑戦した結果…",
        "諦めて帰ろうとした結果…",
        "靴を左右間違えていたので",
        "よくみたら違う場所にいた結果",
        "朝ご飯を抜いて出かけた結果",
        "なんと！",
        "けっこう頑張ってみたところ…",
        "本人はまだ認めたくないが…",
        "困ったことに…",
        "おやつの時間になったため…",
        "",
    ];
    public const string VERSION_UP_APP_DIALOG_TEXT = "ｱﾌﾟﾘの更新が必要です<br>ｱﾝｲﾝｽﾄｰﾙしないで下さい";
    public static readonly string[] COLLECTION_LIST_EXPLAIN_TEXTS =
    [
        "動物のエサを置いて見つけよう",
        "釣り堀を置いて見つけよう",
        "アトリエを置いて見つけよう",
        "虫スポットを置いて見つけよう",
    ];

    // Places that can be added to the relocation shop and the monster farm, and children who move into a town

    public const string RELOCATION_SHOP_EXPANSION_CONFIRM_DIALOG_TEXT = "枠を <0> 個追加しますか<br><pic=money><1>";
    public const string RELOCATION_SHOP_EXPANDED_MESSAGE_BOX_TEXT = "枠を <0> 個追加しました<br>現在 最大 <1>";
    public const string MONSTER_FARM_EXPANSION_CONFIRM_DIALOG_TEXT = "枠を <0> 個追加しますか<br><pic=money><1>";
    public const string MONSTER_FARM_EXPANDED_MESSAGE_BOX_TEXT = "枠を <0> 個追加しました<br>現在 最大 <1>";
    public const string ASSIGN_HUMAN_GEN2_TO_TOWN_EXPLAIN = "大人になった第二世代の民<br>保育所には戻せなくなります。";

    // Dates

    public static readonly string[] DATE_RESULT_TEXTS = ["失敗した…", "帰りました", "楽しかった!", "うまくいった!", "大成功だよ", ""];
    public const string DATE_SUCCESS_TEXT = "さらに<0>%UP!";
}
