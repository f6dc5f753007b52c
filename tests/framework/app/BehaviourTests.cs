/*
 * Checks how a text of settings gets into private fields and from there into properties.
 * LoadFields fills the fields in Init; fields marked onAwake are passed on by the time OnCreate is
 * done, the others at InitField(false). The single instance is static state, so Exist has to be
 * asked before the first Instantiate.
 */
using lumet.tarn.mono;
using lumet.tarn.type;

namespace tests.app;

public sealed class LumetWeatherInterface : InterfaceBase<LumetWeatherInterface>
{
    [LumetFrameworkField("", "", onAwake: true)] private float speed_ = 1;
    [LumetFrameworkField("", "")] private int count = 1;
    /// <summary>
    /// No property matches this name, so its value reaches Told through the accessor added in
    /// OnInitFieldAccessor.
    /// </summary>
    [LumetFrameworkField("", "")] private readonly string hidden_ = "rain";
    private RectF area_ = new(0, 0, 0, 0);

    public float Speed { get; set; }
    public int Count { get; set; }
    public string Told = "";
    public RectF Area => area_;

    public override string ToString() => $"{speed_} {count} {hidden_}";

    protected override void OnInitFieldAccessor() => Add("hidden_", null, value => Told = (string)value!);

    protected override void Init()
    {
        // A line that can't be used is passed over and reading goes on: "many" is no number, and
        // the later 12 counts.
        LoadFields("""
            speed_ = 2.5
            Told = not for public fields
            count = many
            area_ = x:1.5, y : 2, width:30,height:4
            count=12
            """);
        base.Init();
    }
}

public class BehaviourTests
{
    [Fact]
    public void Settings_go_into_fields_and_on_into_properties()
    {
        Assert.False(LumetWeatherInterface.Exist());
        Assert.Equal("Weather", LumetWeatherInterface.Name);
        InterfaceBase made = LumetWeatherInterface.Instantiate();
        Assert.Same(made, LumetWeatherInterface.Instantiate());
        LumetWeatherInterface weather = LumetWeatherInterface.GetInstance()!;
        weather.OnCreate();
        weather.OnCreate();
        // Count is still 0 and Told empty, since their fields aren't marked onAwake.
        Assert.Equal((2.5f, 0, "", 30f), (weather.Speed, weather.Count, weather.Told, weather.Area.Width));
        weather.InitField(false);
        Assert.Equal((12, "rain"), (weather.Count, weather.Told));
    }
}
