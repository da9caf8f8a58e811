using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A button on a track's page. It shows the next session of the track's grand prix and opens the grand prix.</summary>
public sealed class GrandPrixEntry : Component
{
    private const string DefaultText = "MENU_GRAND_PRIX";
    private const string Qualifying = "MENU_GRAND_PRIX_QUALIFYING";
    private const string Race = "MENU_GRAND_PRIX_RACE";

    [Authored]
    internal Button _button = null!;

    [Authored]
    internal LocalizedRichText _text = null!;

    private GPEventDescription? _grandPrix;

    public void Show(KivoTrack? track)
    {
        _grandPrix = GPEventManager.TryGetInstance is { } events && track is not null ? events.FindEvent(track) : null;
        _button.Interactable = _grandPrix?.IsOpen(SeasonalManager.GetSeasonalUTCNow()) == true && track is { AllowInBuild: true };
        // The next session is only known after the services have responded.
        GPEventProfile? profile = _grandPrix is null ? null : GPEventManager.Instance.GetCurrentGPEventProfile(_grandPrix.UniqueID);
        _text.SetUniqueId(
            profile?.Series.Find(static serie => !serie.Completed) is not { } next ? DefaultText
            : _grandPrix!.GetSerieById(next.SerieId) is { SerieType: GPEventSerieType.Race } ? Race
            : Qualifying
        );
    }

    public void Open(UIMainMenu menu)
    {
        if (!_button.Interactable || _grandPrix is not { } grandPrix)
            return;
        menu.OpenPage(MainMenuPage.Event);
        menu.GPEventPanel?.OpenGrandPrix(grandPrix);
    }
}
