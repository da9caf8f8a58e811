using SeasonalContent;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>A season of grands prix, or one of its events. Each phase has an agent, which stores when the phase starts and ends.</summary>
public abstract class IKivoEventDescription(int uniqueID) : ISeasonalContentDescription(uniqueID)
{
    [DtdSerializeField]
    internal LocalizedString? _localizedName;

    /// <summary>The name in the player's language, or the internal name if there is none.</summary>
    public string LocalizedName => _localizedName?.Text is { Length: > 0 } text ? text : Name;

    public override List<SeasonalContentAgent> GetAgent(SeasonalContentPhase phase) => FindAgent(phase) is { } agent ? [agent] : [];

    public override DateTime GetUtcDate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent) =>
        FindAgent(phase)?.GetUtcDate(phaseEvent) ?? DateTime.MaxValue;

    /// <summary>Returns whether the event can be driven. The end date itself still counts.</summary>
    public bool IsOpen(DateTime now) =>
        GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start) <= now
        && now <= GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.End);

    /// <summary>Returns the same date as <see cref="GetUtcDate"/>.</summary>
    public virtual DateTime GetCatalogUTCdate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent) => GetUtcDate(phase, phaseEvent);

    /// <summary>Returns a date in milliseconds since the start of 1970.</summary>
    public static double MsFromTime(DateTime date) => GSExtensions.MillisecondsSinceBaseTime(date);

    /// <summary>Adds the helmets of a reward to the developers' list of helmets and their sources.</summary>
    /// <param name="helmetId">The last helmet that was added, or an empty text before the first.</param>
    /// <returns>The last helmet that was added. Pass it with the next reward.</returns>
    public string RecordDataInDictionnary(string helmetId, int tier, GPEventReward reward, Dictionary<string, string> helmets)
    {
        foreach (string helmet in reward.HelmetIDs)
        {
            if (helmet.Length == 0 || helmet == helmetId)
                continue;
            string label = helmetId.Length == 0 ? Name : $"{Name}-T{tier}";
            if (!helmets.TryAdd(helmet, label))
            {
                Logger.LogError(GetType().Name, $"GetHelmetRewards : {helmet} already exists");
                helmets[helmet] += ", " + label;
            }
            helmetId = helmet;
        }
        return helmetId;
    }

    /// <summary>Writes a date as ticks since the start of 1970.</summary>
    protected override JSONNode FillJSonDate(DateTime date) => GSExtensions.TicksSinceBaseTime(date);

    private protected abstract KivoEventAgent[] PhaseAgents { get; }

    private KivoEventAgent? FindAgent(SeasonalContentPhase phase)
    {
        if (phase is >= SeasonalContentPhase.Preview and <= SeasonalContentPhase.Results)
            return PhaseAgents[(int)phase];
        Logger.LogError(GetType().Name, $"Unknown phase {phase}");
        return null;
    }
}
