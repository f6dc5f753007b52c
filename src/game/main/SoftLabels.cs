namespace main;

/// <summary>The words on the soft keys, as keys of the text table: they're translated when they are drawn.</summary>
public static class SoftLabels
{
    public static readonly string[] Names =
    [
        "", "決定", "終了", "戻る", "はい", "いいえ", "確認", "セーブ", "メニュー", "自分", "上位", "ｻｲﾄ", "歴代", "週間", "階層", "ﾊﾟｽﾜｰﾄﾞ", "改名",
        "回転", "外す", "切替", "中止", "次へ", "閉じる", "ｻﾎﾟｰﾄ", "おまかせ", "全部", "中身", "履歴", "予想", "追跡", "全員帰還", "並び順", "復元", "ﾘｾｯﾄ",
        "x1", "x10", "x50", "規約", "設定", "All go",
    ];
}
