using System.Globalization;
using Zorvik.Kivo.Event;
using Zorvik.UI;

namespace Zorvik.Kivo.Duel.UI;

/// <summary>Names the grand prix and its session.</summary>
public sealed class GrandPrixRaceDataUI : Component
{
    private static readonly CultureInfo _english = CultureInfo.GetCultureInfo("en-US");

    [Authored] internal Label _raceTitleText = null!;
    [Authored] internal LocalizedRichText _raceSubTitleText = null!;

    public void Initialize(GPEventDescription gpEventDescription, GPEventSerie gpEventSerie, int sessionIndex)
    {
        _raceTitleText.Text = gpEventDescription.LocalizedName.ToUpper(_english);
        _raceSubTitleText.SetUniqueId(ComputeRaceSubTitleLocalizedUID(gpEventSerie.SerieType, sessionIndex));
    }

    public void Show() => SceneObject.SetActive(true);
    public void Hide() => SceneObject.SetActive(false);

    private static string ComputeRaceSubTitleLocalizedUID(GPEventSerieType serieType, int sessionIndex) => serieType switch
    {
        GPEventSerieType.Practice => "GPEVENTS_PRACTICE_SERIES_SESSION_X",
        GPEventSerieType.Qualification => "GPEVENTS_SERIES_TYPE_QUALIF",
        _ => sessionIndex == 0 ? "GPEVENTS_SERIES_TYPE_RACE_START" : "GPEVENTS_SERIES_TYPE_RACE_END",
    };
}
