using model.survey;
using data;
using lumet.tarn.ecs;
using lumet.tarn.math;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class SurveySystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public int runningSurveysCount => 0;

    public void StartSurvey(SurveyData[] surveyDatas, Entity surveyor, Location location) { }

    public void CompleteSurvey(Survey survey) { }

    public Survey? SearchSurvey(int xi, int yi) => null;

    public Survey? SearchSurvey(Entity surveyor) => null;

    public Survey? GetRunningSurvey(int index) => null;

    public bool AnySurveyCompleted() => false;

    public static int CalcCostToCompleteImmediately(Survey survey) => 0;

    public static bool IsLivingInAvailableSurveyRoom(Entity resident) => false;
}
