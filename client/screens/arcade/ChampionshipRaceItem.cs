using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

public sealed class ChampionshipRaceItem : IRaceItem
{
    /// <summary>Lists the tracks of the championship.</summary>
    [Authored]
    internal Label? _tracks;

    public ChampionshipConfiguration? ChampionshipConfiguration => Configuration as ChampionshipConfiguration;

    protected override void OnFirstFrame()
    {
        if (_tracks != null && ChampionshipConfiguration is { } championship)
            _tracks.Text = string.Join(", ", championship.Races.Select(static race => MapElementCatalog.Current?.GetTrackName(race)));
    }
}
