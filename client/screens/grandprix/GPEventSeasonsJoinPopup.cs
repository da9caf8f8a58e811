using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Introduces a grand prix, with a picture of its track.</summary>
public sealed class GPEventSeasonsJoinPopup : GPEventPopup<GPEventSeasonsJoinPopup>
{
    [Authored]
    internal LocalizedRichText _localizedTitleText = null!;

    [Authored]
    internal TrackPreview _trackPreview = null!;

    public void Show(GPEventDescription gpEventDescription)
    {
        _popup.Show();
        _localizedTitleText.AddReplacementString("%%eventName%%", gpEventDescription.LocalizedName);
        _trackPreview.Show(gpEventDescription.GetFirstTrack(out Catalogs.KivoRace? race), race);
    }

    // Bound to the button.
    public void HandleGotItButton() => Hide();

    protected override void OnClosed() => _trackPreview.Clear();
}
