using SeasonalContent;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>A season of grands prix, or a part of one.</summary>
public abstract class IKivoEventDescription(int uniqueID) : ISeasonalContentDescription(uniqueID)
{
    [DtdSerializeField] internal LocalizedString? _localizedName;

    /// <summary>The plain name where there is none in the player's language.</summary>
    public string LocalizedName => _localizedName?.Text is { Length: > 0 } text ? text : Name;

    /// <summary>As the catalog has it.</summary>
    public virtual DateTime GetCatalogUTCdate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent) => GetUtcDate(phase, phaseEvent);
}
