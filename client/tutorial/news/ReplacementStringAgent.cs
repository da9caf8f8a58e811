using System.Globalization;
using Database;
using SeasonalContent;
using Zorvik.GameManagement;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace WhatsNew;

/// <summary>Replaces a placeholder in a text with a current value.</summary>
public abstract class ReplacementStringAgent : IDeletable
{
    public abstract string ReplaceString(string baseText);

    public virtual void Delete() { }

    protected static ISeasonalContentDescription? Find(int contentUid) =>
        DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>()?.FindSeasonalContent(contentUid);
}

/// <summary>Inserts the day on which an event starts or ends.</summary>
public sealed class CarEventReplacementStringAgent : ReplacementStringAgent
{
    public enum CarEventDate
    {
        StartDate = 0,
        EndDate = 1,
    }

    public enum CarEventPhase
    {
        Preview = 0,
        Ongoing = 1,
        Result = 2,
        All = 3,
    }

    [DtdSerializeField]
    internal int _seasonalContentUid = int.MaxValue;

    [DtdSerializeField]
    internal CarEventDate _dateType;

    [DtdSerializeField]
    internal CarEventPhase _phase = CarEventPhase.All;

    public override string ReplaceString(string baseText) =>
        baseText.Replace(
            _dateType == CarEventDate.StartDate ? "%%startDate%%" : "%%endDate%%",
            FindDate().ToString("M", CultureInfo.CurrentCulture)
        );

    /// <summary>Returns the date of the event, or the current day if the event is unknown.</summary>
    private DateTime FindDate()
    {
        SeasonalContentPhase phase = _phase switch
        {
            CarEventPhase.Preview => SeasonalContentPhase.Preview,
            CarEventPhase.Ongoing => SeasonalContentPhase.Ongoing,
            CarEventPhase.All when _dateType == CarEventDate.StartDate => SeasonalContentPhase.Preview,
            _ => SeasonalContentPhase.Results,
        };
        if (Find(_seasonalContentUid)?.GetAgent(phase).FirstOrDefault() is not { } agent)
            return ZorvikTime.UtcNow;
        return _dateType == CarEventDate.StartDate ? agent.UtcStart : agent.UtcEnd;
    }
}

/// <summary>Inserts the name of a contest or its team.</summary>
public sealed class EsportsReplacementStringAgent : ReplacementStringAgent
{
    public enum EsportsNameType
    {
        ContestName = 0,
        TeamName = 1,
    }

    [DtdSerializeField]
    internal int _esportsContentUid = int.MaxValue;

    [DtdSerializeField]
    internal EsportsNameType _nameType;

    public override string ReplaceString(string baseText)
    {
        if (Find(_esportsContentUid) is not ESportsEventDescription contest)
        {
            Logger.LogWarning(nameof(EsportsReplacementStringAgent), $"There is no contest {_esportsContentUid}");
            return baseText;
        }
        LocalizedString name =
            _nameType == EsportsNameType.ContestName ? contest.ESportContestLocalizedString : contest.ESportTeamLocalizedString;
        return baseText.Replace(_nameType == EsportsNameType.ContestName ? "%%eSportContestName%%" : "%%eSportTeamName%%", name.Text);
    }
}
