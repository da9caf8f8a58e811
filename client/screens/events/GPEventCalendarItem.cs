using System.Globalization;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A grand prix of the season, with the player's points there.</summary>
public sealed class GPEventCalendarItem : BaseGridLayoutItem
{
    [Authored] internal GPEventUISeasonSubPanel _panel = null!;
    [Authored] internal Image _picture = null!;
    [Authored] internal LocationWidget _location = null!;
    [Authored] internal Label _points = null!;
    [Authored] internal SceneObject _completedMark = null!;

    private readonly ResourceData _preview = new();
    private GPEventDescription? _grandPrix;

    public void Init(int index, GPEventDescription grandPrix)
    {
        ItemIndex = index;
        GPEventProfile? profile = GPEventManager.Instance.GetCurrentGPEventProfile(grandPrix.UniqueID);
        int points = Math.Max(profile?.BestPoints ?? 0, profile?.Points ?? 0);
        _points.Text = points > 0 ? GPEventHelper.GetGPPointToShow(points).ToString("N0", CultureInfo.CurrentCulture) : "–";
        _completedMark.SetActive(profile is { Completed: true });
        if (grandPrix.GetFirstTrack(out _) is not { } track) return;
        _location.SetLocationText(track.LocationKey?.Text ?? "");
        if (ReferenceEquals(grandPrix, _grandPrix)) return;
        _grandPrix = grandPrix;
        _location.SetFlagImageByPath(track.FlagSpritePath);
        StartRoutine(_preview.LoadAssetRoutine<Sprite>(track.GetTrackPreviewPath(KivoWeather.None), ShowPicture, grandPrix));
    }

    /// <summary>The button is the row above, however far aside it lies.</summary>
    public override Selectable? FindSelectableOnUp() => _panel._nextButton;

    // Bound to the card.
    public void OnClick() => _panel.OpenEvent(ItemIndex);

    protected override void OnDestroy()
    {
        _preview.Delete();
        base.OnDestroy();
    }

    private void ShowPicture(Sprite? picture, object? state)
    {
        if (_picture == null || picture == null || !ReferenceEquals(state, _grandPrix)) return;
        (_picture.Sprite, _picture.Color) = (picture, Color.White);
    }
}
