using System.Collections;
using System.Threading.Tasks;
using lumet.tarn.io;

namespace system.form;

/// <summary>Runs one request in the background while a spinner turns, then hands what came of it over between two frames.</summary>
public sealed class HttpForm(HttpForm.HttpMethod? connectMethod_, HttpForm.HttpMethod? resultMethod_) : MyFormBase(FORMID_HTTP)
{
    public delegate void HttpMethod(HttpForm form, ResultData data);

    public const int FORMID_HTTP = 909;

    private const int Plate = 1, Spinner = 2, Font = 10;
    private const string Label = "Transmission";

    /// <summary>Whatever the creator of the form wants to keep with it. The form itself doesn't read it.</summary>
    public readonly Dictionary<string, object?> commonData_ = [];

    private readonly ResultData resultData_ = new();
    private Task? thread_;

    /// <summary>What the request has found, by name, and how it ended.</summary>
    public sealed class ResultData : IEnumerable<KeyValuePair<string, object?>>
    {
        private readonly Dictionary<string, object?> data_ = [];

        public Exception? Exception { get; internal set; }
        public string Error { get; internal set; } = "";
        public bool Succeed { get; internal set; }

        public void Add(string key, object? value) => data_[key] = value;
        public object? Get(string key) => data_.GetValueOrDefault(key);

        public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => data_.GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        // Offered, but not used by this game.

        public bool HasKey(string key) => data_.ContainsKey(key);
    }

    /// <summary>Whether the form shows a failure and then ends. If not, the result method gets the failure, too.</summary>
    public bool ProcessError { get; set; } = true;

    /// <summary>Has no effect: a request always runs to its end.</summary>
    public bool IsCancelable { get; set; }

    public override string ToString() => nameof(HttpForm);

    public override bool CheckMainWindow() => false;

    public override bool Init()
    {
        base.Init();
        SetSoftLabel("", "", null, null);
        thread_ = Task.Run(Run);
        return true;
    }

    private void Run()
    {
        try
        {
            connectMethod_?.Invoke(this, resultData_);
            resultData_.Succeed = true;
        }
        catch (Exception e)
        {
            Log.Info("The request failed.", e);
            // A request that was never sent has left no text about its error.
            (resultData_.Error, resultData_.Exception) = (Http.PopErrorText() is { Length: > 0 } reason ? reason : LT("通信に失敗しました"), e);
        }
    }

    public override bool Update()
    {
        base.Update();
        if (thread_ is not { IsCompleted: true }) return true;
        thread_ = null;
        Pop();
        if (resultData_.Succeed || !ProcessError) resultMethod_?.Invoke(this, resultData_);
        else apdat_.Push(SubForm.MakeDialog(resultData_.Error));
        return true;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (thread_ != null) DrawConnect(g);
    }

    /// <summary>The spinner, also for screens that wait without opening this form.</summary>
    public static void DrawConnect(Graphics g)
    {
        if (IApplication.GetCurrentApp()?.GetResource() is not { } library) return;
        int x = SurfaceWidth / 2, y = SurfaceHeight / 2, frame = IApplication.TotalFrames;
        g.PushOrigin(0, 0, concat: false);
        g.PushMatrix(Matrix.ScaleTemporary(0.5f, 0.5f, 0, 0));
        library.DrawSeb(g, x, y, Plate);
        g.PushMatrix(Matrix.RotateTemporary(frame / 2 * 30, 0, 0));
        library.DrawSeb(g, x, y, Spinner);
        g.PopMatrix();
        g.PopMatrix();
        g.PushFont(Font);
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(Label + new string('.', frame / 4 % 4), x - g.StringWidth(Label) / 2 - 7, y - 42, ext.util.Lib.BLACK, Graphics.ANCHOR_LEFT);
        g.PopFont();
        g.PopOrigin();
    }

    private static int SurfaceWidth => GameView.GetInstance().GetGameWidth();
    private static int SurfaceHeight => GameView.GetInstance().GetGameHeight();

    // Offered, but not used by this game.

    /// <summary>Call it before the form opens.</summary>
    public void SetConnectMethod(HttpMethod? method) => connectMethod_ = method;

    public void SetResultMethod(HttpMethod? method) => resultMethod_ = method;
}
