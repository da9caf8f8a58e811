using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

public sealed class ChampionshipRaceItem : IRaceItem
{
    /// <summary>Shows where the championship's races are.</summary>
    [Authored(Optional = true)] internal Label? _tracks;

    public ChampionshipConfiguration? ChampionshipConfiguration => Configuration as ChampionshipConfiguration;

    protected override void OnFirstFrame()
    {
        if (_tracks != null && ChampionshipConfiguration is { } championship)
            _tracks.Text = string.Join(", ", championship.Races.Select(static race => MapElementCatalog.Current?.GetTrackName(race)));
    }
}
