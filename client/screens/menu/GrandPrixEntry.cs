using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Leads from a circuit into its grand prix, there where the player has left it. One that is over begins anew.</summary>
public sealed class GrandPrixEntry : Component
{
    private const string Plain = "MENU_GRAND_PRIX", Qualifying = "MENU_GRAND_PRIX_QUALIFYING", Race = "MENU_GRAND_PRIX_RACE";

    [Authored] internal Button _button = null!;
    [Authored] internal LocalizedRichText _text = null!;

    private GPEventDescription? _grandPrix;

    public void Show(KivoTrack? track) =>
        Show(track, GPEventManager.TryGetInstance is { } events && track is not null ? events.FindEvent(track) : null);

    public void Show(KivoTrack? track, GPEventDescription? grandPrix)
    {
        _grandPrix = grandPrix;
        _button.Interactable = grandPrix?.IsOpen(SeasonalManager.GetSeasonalUTCNow()) == true && track is { AllowInBuild: true };
        // What comes next is known once the services have told it.
        GPEventProfile? profile = _grandPrix is null ? null : GPEventManager.Instance.GetCurrentGPEventProfile(_grandPrix.UniqueID);
        _text.SetUniqueId(FindNext(profile) is not { } next ? Plain
            : _grandPrix!.GetSerieById(next.SerieId) is { SerieType: GPEventSerieType.Race } ? Race : Qualifying);
    }

    // Bound to the button.
    public void Begin()
    {
        if (!_button.Interactable || _grandPrix is not { } grandPrix) return;
        GPEventSeasonDescription? season = GPEventManager.Instance.FindSeason(grandPrix);
        if (season is not null) GPEventManager.Instance.SetCurSeason(season);
        int price = season is null || GPEventManager.Instance.GetCurrentGPEventProfile(grandPrix.UniqueID) is not null ? 0 : GPEventHelper.GetEntryCost(season);
        if (price > 0 && GPEventJoinPopup.TryGetInstance is { } question) question.AskForPrice(grandPrix, price, () => Join(grandPrix));
        else Join(grandPrix);
    }

    private void Join(GPEventDescription grandPrix)
    {
        _button.Interactable = false;
        GSManager.Instance.AddRequest(new GSJoinEventRequest(GPEventManager.Instance.GetCurSeasonID(), grandPrix.UniqueID, OnJoined));
    }

    private static GPEventSerieProfile? FindNext(GPEventProfile? profile) => profile?.Series.Find(static serie => !serie.Completed);

    private void OnJoined(bool success, GPEventProfile? profile)
    {
        if (success) GPEventManager.TryGetInstance?.OnGPEventJoined();
        if (profile is { Completed: true } && _grandPrix is { } again)
            GSManager.Instance.AddRequest(new GSRetryGPEventRequest(GPEventManager.Instance.GetCurSeasonID(), again.UniqueID, StartNext));
        else StartNext(success, profile);
    }

    /// <summary>Who has gone elsewhere meanwhile stays there.</summary>
    private void StartNext(bool success, GPEventProfile? profile)
    {
        _button.Interactable = true;
        if (!success || !SceneObject.ActiveInHierarchy || _grandPrix is not { } grandPrix || profile?.DescriptionUID != grandPrix.UniqueID) return;
        if (FindNext(profile) is not { } next || grandPrix.GetSerieById(next.SerieId) is not { } serie) return;
        GPEventManager.Instance.StartSession(grandPrix, serie.Id, serie.GetGPEventSessionDescriptionIndex(next.CurSessionUID));
    }
}
