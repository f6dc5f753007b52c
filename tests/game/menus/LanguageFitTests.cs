/*
 * Opens the showcase menus of a sample realm in one language and judges by geometry whether their
 * texts fit. Measure drives the run from menu to menu, and Look records what one frame draws
 * through static hooks and passes it to the checks, which turn it into Fault records. A
 * translation fails only for faults that the English measurement lacks at the same place. Language
 * and hooks are static, so measurements must run one after another, and each has to put both back
 * when it ends.
 */
using lumet.tarn.form;
using lumet.tarn.graphics;

namespace tests.menus;

/// <summary>Every menu in every language: a translation has the room of the English text.</summary>
public class LanguageFitTests
{
    /// <summary>Pixels that a letter may stick out, at two pixels a dot.</summary>
    private const float Tolerance = 4;

    /// <summary>What's higher holds more than a text.</summary>
    private const float ButtonHeight = 60;

    /// <summary>Pixels of a letter that something may cover.</summary>
    private const float Covered = 6;

    /// <summary>Dots between the face of somebody in a list and the sign of a man or a woman.</summary>
    private const int JobRoom = 66;

    /// <summary>
    /// The kinds that the English test names too; the others are plain strings where they arise.
    /// </summary>
    private const string TooWide = "wider than its button", Smaller = "smaller than its place wants it", BothForms = "shows the words for men and women";

    /// <summary>Entries of lists, and bars: nothing is drawn around them.</summary>
    private static readonly int[] frameless_ =
    [
        GameView.ID_LIST, GameView.ID_LIST_REPEAT, GameView.ID_SLIST,
        GameView.ID_VSCROLLBAR, GameView.ID_VSCROLLBAR2, GameView.ID_VSCROLLBAR3, GameView.ID_VSCROLLBAR4,
    ];

    /// <summary>Creatures and buildings have much air around them in their pictures, and paper falls over everything.</summary>
    private static readonly string[] loose_ = ["monster-pictures", "building-pictures", "confetti"];

    /// <summary>
    /// A letter has to be found at each of these sizes, or LacksDots reports it.
    /// </summary>
    private static readonly int[] sizes_ = [8, 10, 12];

    /// <summary>
    /// Measured on first use and then shared by the tests. It must not be read for the first time
    /// while another Measure is running, since both set the same hooks.
    /// </summary>
    private static readonly Lazy<List<Fault>> english_ = new(() => Measure(null));

    /// <summary>
    /// Look's results are intersected by value, so all four fields count there. Row is the top of
    /// the text divided by 16, or 0 where no place is known.
    /// </summary>
    private sealed record Fault(string Menu, int Row, string Kind, string Text);

    /// <summary>
    /// Each text file in the folder becomes a test case, so a new language is measured without a
    /// change here.
    /// </summary>
    public static TheoryData<string> Languages =>
        [.. Directory.GetFiles(Repository.Path("content", "languages"), "*.txt").Select(file => Path.GetFileNameWithoutExtension(file))];

    /// <summary>
    /// These three kinds must be absent from English, so the baseline can't excuse them in a
    /// translation. Other kinds found in English only serve as known faults.
    /// </summary>
    [Fact]
    public void English_has_the_room_that_it_needs() =>
        Assert.Empty(english_.Value.Where(fault => fault.Kind is TooWide or Smaller or BothForms).Select(fault => $"{fault.Menu}: {fault.Kind}: {fault.Text}").Distinct());

    [Theory]
    [MemberData(nameof(Languages))]
    public void No_text_is_cut_or_covers_another(string language)
    {
        // The text is left out of the comparison because it differs by language. An English
        // overlap with its top at 35 is in row 2 and excuses one in the same menu with its top
        // between 32 and 47. The baseline is first read after Measure has returned.
        List<Fault> faults = Measure(language)
            .FindAll(fault => !english_.Value.Exists(known => known.Menu == fault.Menu && known.Row == fault.Row && known.Kind == fault.Kind));
        Assert.True(faults.Count == 0, string.Join('\n', faults.Select(fault => $"{fault.Menu}: {fault.Kind}: {fault.Text}")));
    }

    [Theory]
    [MemberData(nameof(Languages))]
    public void A_new_rank_is_announced_in_whole_words(string language)
    {
        // Set before the realm is made, because a running game keeps the language it started with.
        Developer.Language = language;
        try
        {
            using var realm = new Realm(0);
            realm.Open(SubForm.CreateFacilityLevelup(realm.Town.town.townhall, unlock: false));
            // Look judges a single frame, so the form gets time to open first. There is no
            // comparison with English here: any "cut" fails.
            realm.Run.Step(100);
            Assert.DoesNotContain(Look(realm.Run, "rank"), fault => fault.Kind == "cut");
        }
        finally
        {
            Developer.Language = null;
        }
    }

    /// <summary>
    /// Null measures English. The language has to be set before the run starts, and the job names
    /// can only be measured once the run has loaded them.
    /// </summary>
    private static List<Fault> Measure(string? language)
    {
        var faults = new List<Fault>();
        // A set, since a text may be shrunk again in each frame but should count once for a menu.
        var shrunk = new HashSet<string>();
        TextLayout.Shrunk = text => shrunk.Add(text);
        Developer.Language = language;
        try
        {
            using var run = new GameRun();
            var realm = Realm.MakeSample(run);
            // Players name their people as they like.
            string[] names = [.. realm.People.Select(person => person.human.name)];
            faults.AddRange(FindLongJobs());
            foreach ((string name, int type) in Showcase.Types)
            {
                // Types for which the showcase makes no menu are passed over.
                if (Showcase.Create(realm, type) is not { } menu) continue;
                // What the map still says belongs to no menu.
                game.ui.Toast.Clear();
                AppData.GetInstance().Push(menu);
                run.Step(5);
                // While a ConnectForm is on top, the menu itself can't be judged; the 40 steps
                // count from when it's gone.
                run.Await(() => FormManager.GetInstance().GetTopForm() is not system.form.ConnectForm);
                run.Step(40);
                List<Fault> seen = Look(run, name);
                if (seen.Count > 0)
                {
                    // A text that a band or box cuts while it's still opening is no fault: what counts is what's cut once it's open.
                    run.Step(30);
                    // Only a fault with the same menu, row, kind and text in both looks stays, so
                    // a text that has moved to another row in between drops out. Intersect also
                    // removes duplicates.
                    seen = [.. seen.Intersect(Look(run, name))];
                }
                faults.AddRange(seen);
                // Takes out only texts that are exactly a person's name. The hook tells no place,
                // hence row 0 below.
                shrunk.ExceptWith(names);
                faults.AddRange(shrunk.Select(text => new Fault(name, 0, Smaller, text)));
                shrunk.Clear();
                // Dialog and forms both go before the next menu is pushed, so that it's measured
                // alone.
                Main.GetInstance().CancelGUI_Dialog();
                AppData.GetInstance().PopAllSubForms();
                run.Step(2);
            }
        }
        finally
        {
            // Look clears its own hooks, but not if its step throws. A hook left behind would go
            // on filling the lists of this measurement while later tests draw.
            Developer.Language = null;
            Graphics.LabelDrawn = null;
            Graphics.FigureDrawn = null;
            GameView.ControlDrawn = null;
            TextLayout.Shrunk = null;
        }
        return faults;
    }

    /// <summary>The menus show a few people. Players call whom they like.</summary>
    private static IEnumerable<Fault> FindLongJobs()
    {
        // Both forms of each job name are measured in the small font: 66 dots still fit, 67 are
        // reported.
        var font = new Font();
        font.SetSize(MyFormBase.SmallFont, usePreset: true);
        return Data.jobData.SelectMany(job => new[] { job.name, job.GetName(JobData.Woman) }).Where(name => font.StringWidth(name) > JobRoom)
            .Select(name => new Fault("people", 0, TooWide, name));
    }

    /// <summary>
    /// One missing size is enough. Control characters such as line breaks need no picture.
    /// </summary>
    private static bool LacksDots(char c) =>
        !char.IsControl(c) && Array.Exists(sizes_, size => DotFont.Pick(size, bold: false, fine: false).Font.Find(c) == null);

    /// <summary>
    /// Hooks are set for exactly one step, then the lists are judged. Outlined texts are recorded
    /// several times, so equal faults may come back.
    /// </summary>
    private static List<Fault> Look(GameRun run, string menu)
    {
        // By the form that draws them: a dialog may cover a menu.
        var labels = new List<(Graphics.Label Label, FormBase? Form)>();
        // What is drawn after a text may lie over it.
        var figures = new List<(Graphics.Figure Figure, FormBase? Form, int Below)>();
        var controls = new List<(RectangleF Place, FormBase? Form)>();
        Graphics.LabelDrawn = label => labels.Add((label, FormManager.GetInstance().GetCurrentForm()));
        GameView.ControlDrawn = (id, place) =>
        {
            if (!Array.Exists(frameless_, kind => kind == id)) controls.Add((place, FormManager.GetInstance().GetCurrentForm()));
        };
        // The number of texts that lie beneath the figure, including those still waiting to be
        // drawn. With 7 recorded and 2 waiting it's 9, so labels 0 to 8 are under it and label 9
        // is above.
        Graphics.FigureDrawn = figure => figures.Add((figure, FormManager.GetInstance().GetCurrentForm(), labels.Count + figure.TextsWaiting));
        run.Step();
        Graphics.LabelDrawn = null;
        Graphics.FigureDrawn = null;
        GameView.ControlDrawn = null;
        // Labels are grouped by form, so texts of a dialog and of the menu behind it never count
        // as overlapping.
        return
        [
            .. labels.GroupBy(label => label.Form).SelectMany(drawn => Check(menu, drawn.Select(label => label.Label))),
            .. from control in controls from label in labels where label.Form == control.Form && IsTooWide(label.Label, control.Place)
            select new Fault(menu, (int)(label.Label.Place.top / 16), TooWide, label.Label.Text),
            .. FindCovered(menu, labels, figures),
            .. FindBeyond(menu, labels, figures),
        ];
    }

    /// <summary>Pictures that were drawn later than a text, and lie where it stands.</summary>
    private static IEnumerable<Fault> FindCovered(string menu, List<(Graphics.Label Label, FormBase? Form)> labels,
        List<(Graphics.Figure Figure, FormBase? Form, int Below)> figures) =>
        from figure in figures
        where figure.Figure is { Name: not "", IsSolid: true } && !Array.Exists(loose_, figure.Figure.Name.StartsWith)
        from label in labels.Take(figure.Below)
        where label.Form == figure.Form && label.Label.Text.Trim() != ""
        let text = label.Label.Place
        let clip = label.Label.Clip
        let place = figure.Figure.Place
        where Math.Min(Math.Min(text.right, clip.right), place.right) - Math.Max(Math.Max(text.left, clip.left), place.left) > Covered
            && Math.Min(Math.Min(text.bottom, clip.bottom), place.bottom) - Math.Max(Math.Max(text.top, clip.top), place.top) > Covered
        select new Fault(menu, (int)(text.top / 16), "lies under a picture", $"{label.Label.Text} | {figure.Figure.Name}");

    /// <summary>What was drawn last below the middle of a text is its box.</summary>
    private static IEnumerable<Fault> FindBeyond(string menu, List<(Graphics.Label Label, FormBase? Form)> labels,
        List<(Graphics.Figure Figure, FormBase? Form, int Below)> figures)
    {
        for (int i = 0; i < labels.Count; i++)
        {
            (Graphics.Label label, FormBase? form) = labels[i];
            RectangleF text = label.Place;
            float x = (text.left + text.right) / 2, y = (text.top + text.bottom) / 2, height = text.bottom - text.top;
            // Single letters are passed over, as are texts whose middle is scrolled out of sight.
            if (label.Text.Trim().Length < 2 || y < label.Clip.top || y > label.Clip.bottom) continue;
            int below = i;
            // Takes the last figure drawn before this text that holds its middle. The size limits
            // keep out icons and thin lines: for a text 24 high, the box must be higher than 20
            // and wider than 48.
            int box = figures.FindLastIndex(drawn => drawn.Form == form && drawn.Below <= below && !Array.Exists(loose_, drawn.Figure.Name.StartsWith)
                && drawn.Figure.Place is var place && place.left < x && place.right > x && place.top < y && place.bottom > y
                && place.bottom - place.top > height - Tolerance && place.right - place.left > 2 * height);
            // No tolerance here: any part beyond the left or right edge counts. Without a box
            // there's nothing to judge.
            if (box >= 0 && figures[box].Figure.Place is var room && (text.left < room.left || text.right > room.right))
                yield return new Fault(menu, (int)(text.top / 16), "wider than its box", label.Text);
        }
    }

    /// <summary>A text within a button, tab or entry of one line leaves its edges free.</summary>
    private static bool IsTooWide(Graphics.Label label, RectangleF control)
    {
        RectangleF place = label.Place;
        // Only the visible part decides which control a text belongs to, so an entry scrolled out
        // of its list isn't matched with a button there.
        float top = Math.Max(place.top, label.Clip.top), bottom = Math.Min(place.bottom, label.Clip.bottom);
        float x = (place.left + place.right) / 2, y = (top + bottom) / 2;
        // In a button 100 wide, a text of 96 passes and anything wider is a fault.
        return top < bottom && x > control.left && x < control.right && y > control.top && y < control.bottom && control.bottom - control.top <= ButtonHeight
            && place.right - place.left > control.right - control.left - Tolerance;
    }

    private static IEnumerable<Fault> Check(string menu, IEnumerable<Graphics.Label> labels)
    {
        // An outline is the same text several times, a dot beside one another.
        List<Graphics.Label> texts =
            [.. labels.Where(label => label.Text.Trim() != "" && label.Place.top < label.Clip.bottom && label.Place.bottom > label.Clip.top)
            .GroupBy(label => (label.Text, (int)(label.Place.left / 8), (int)(label.Place.top / 8))).Select(group => group.First())];
        for (int i = 0; i < texts.Count; i++)
        {
            RectangleF place = texts[i].Place;
            int row = (int)(place.top / 16);
            if (place.left < texts[i].Clip.left - Tolerance || place.right > texts[i].Clip.right + Tolerance)
                yield return new Fault(menu, row, "cut", texts[i].Text);
            if (place.top < texts[i].Clip.top - Tolerance || place.bottom > texts[i].Clip.bottom + Tolerance)
                yield return new Fault(menu, row, "cut in height", texts[i].Text);
            // Letters are looked up only when the game draws with the dot font.
            if (Font.GetDefaultGUIFont() is { IsDots: true } && texts[i].Text.Any(LacksDots))
                yield return new Fault(menu, row, "lacks a letter", texts[i].Text);
            if (texts[i].Text.Contains('|'))
                yield return new Fault(menu, row, BothForms, texts[i].Text);
            // Each pair is compared once, with the earlier text as the other.
            for (int j = 0; j < i; j++)
            {
                RectangleF other = texts[j].Place;
                float width = Math.Min(place.right, other.right) - Math.Max(place.left, other.left);
                float height = Math.Min(place.bottom, other.bottom) - Math.Max(place.top, other.top);
                // Width and height are those of the shared area, negative where the texts lie
                // apart. Texts spanning 10 to 50 and 45 to 90 share 5, which is over the
                // tolerance. Equal texts are skipped because outline copies at 39 and 40 fall into
                // different groups above and both remain.
                if (texts[i].Text != texts[j].Text && width > Tolerance && height > Tolerance)
                    yield return new Fault(menu, row, "overlaps", $"{texts[i].Text} | {texts[j].Text}");
            }
        }
    }
}
