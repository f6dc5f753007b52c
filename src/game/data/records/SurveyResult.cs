namespace model.survey;

/// <summary>What a finished survey has brought.</summary>
public struct SurveyResult
{
    private const long NoSurveyor = -1;

    /// <summary>What came of each place in <see cref="Survey.DataIds"/>, in the same order.</summary>
    public Detail[] Details;
    public long SurveyorEntityId;
    public Location Location;

    public SurveyResult(Survey survey)
    {
        Details = [.. (survey.DataIds ?? []).Select(id => new Detail(Data.surveyData[id]))];
        SurveyorEntityId = survey.Surveyor.IsAlive() ? survey.SurveyorEntityId : NoSurveyor;
        Location = survey.Location;
    }

    public readonly Entity? Surveyor => Worlds.Instance.Main.GetEntity(SurveyorEntityId);

    public sealed class Detail(SurveyData row)
    {
        public int DataId = row.id;
        public int SuccessRate = row.successRateLately;
        public bool Succeeded = row.succeededLately;
        /// <summary>Whether the player gets the reward. After a failure that was near success they can still buy it.</summary>
        public bool CanEarnReward = row.succeededLately;

        public bool IsRegrettablyFailure => !Succeeded && SuccessRate >= Define.SURVEY_REGRETTABLY_FAILURE_THRESHOLD_OF_SUCCESS_RATE;
    }
}
