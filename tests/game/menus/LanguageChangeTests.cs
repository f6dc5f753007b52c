namespace tests.menus;

/// <summary>A realm goes on in another language: only the words of the game change.</summary>
public class LanguageChangeTests
{
    private const int FarmerJob = 20;

    [Theory]
    [InlineData("de", "Frühstück", "Bauer", "Bäuerin", "Untergähn")]
    [InlineData("ja", "朝ごはん", "農夫", "農婦", "下あくび")]
    public void A_realm_stays_as_it_is(string language, string breakfast, string man, string woman, string town)
    {
        NullHost host;
        string before;
        using (var realm = new Realm(5))
        {
            host = realm.Run.Host;
            realm.Build(MapChipData.CATEGORY_LAB);
            before = Describe();
            Assert.Null(Realm.State.SaveAndWait());
        }
        Developer.Language = language;
        try
        {
            using GameRun next = new GameRun(host).ReachMap();
            // The game speaks the language that was chosen.
            Assert.Equal(breakfast, Data.itemData[1].name);
            // The town keeps its name, its people with their jobs, and its buildings.
            Assert.Equal(before, Describe());
            // What is said about a town names it as its sign does.
            Assert.Equal(town, new TownComponent { name = "Lower Yawn" }.shownName);

            // Each person has the word for them; where no person is meant, it's the first one.
            var farmer = new HumanComponent { jobId = FarmerJob, gender = JobData.Man };
            Assert.Equal(man, farmer.jobName);
            farmer.gender = JobData.Woman;
            Assert.Equal(woman, farmer.jobName);
            Assert.Equal(man, farmer.job.name);
            // No job is shown with the words for a man and a woman side by side.
            Assert.DoesNotContain(Data.jobData, job => job.name.Contains('|') || job.GetName(JobData.Woman).Contains('|'));
        }
        finally
        {
            Developer.Language = null;
        }
    }

    [Theory]
    [InlineData("ja-JP", "朝ごはん")]
    [InlineData("de-AT", "Frühstück")]
    [InlineData("pt-BR", "Breakfast")]
    public void The_first_start_speaks_as_the_computer_does(string locale, string breakfast)
    {
        java.util.JLocale.Reset();
        try
        {
            using var host = new NullHost(480, 800) { IsLogging = false, Locale = locale };
            using GameRun run = new GameRun(host).ReachMap();
            // The game begins in the computer's language, or in English where nobody has translated it yet.
            Assert.Equal(breakfast, Data.itemData[1].name);
        }
        finally
        {
            java.util.JLocale.Reset();
        }
    }

    [Fact]
    public void The_settings_show_the_language_of_the_next_start()
    {
        using var realm = new Realm(0);
        var other = Language.GetSystemLanguagePackFiles().First(row => row.Title != Language.GetNextTitle());
        Language.ChooseForNextStart(other.Files);
        // The settings show the language that was chosen, though the game still speaks the other one.
        Assert.Equal(other.Title, Language.GetNextTitle());
    }

    private static string Describe()
    {
        Entity town = Realm.World.GetSystem<TownSystem>().townsCache[0];
        IEnumerable<string> people = TownSystem.GetResidents(Realm.World, town, inFrined: false).Select(e => $"{e.human.name}, {e.human.job.id}").Order();
        IEnumerable<int> buildings = Realm.World.GetSystem<FacilitySystem>().GetFacilityList().Select(e => e.mapChip.dataId).Order();
        return $"{town.town.name}: {string.Join("; ", people)}; {string.Join(' ', buildings)}";
    }
}
