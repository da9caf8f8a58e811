/*
 * Fills a location text and a flag image, either from a track alone, whose name then serves as the
 * text, or from a track and a separate text; both routes end in SetLocationText and
 * SetFlagImageByPath.
 */
using Zorvik.Kivo.Catalogs;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>Displays the location of an event: the flag of the track's country and a text.</summary>
public sealed class LocationWidget : Component
{
    [Authored]
    internal Label? _locationText;

    [Authored]
    internal Image? _flagImage;

    public void SetLocationByTrack(KivoTrack track) => SetLocationByText(track, track.Name);

    public void SetLocationByText(KivoTrack track, string location)
    {
        SetLocationText(location);
        SetFlagImageByPath(track.FlagSpritePath);
    }

    public void SetLocationText(string locationName)
    {
        // A widget without a text label is accepted silently, unlike a missing flag image, which
        // is logged.
        if (_locationText != null)
            _locationText.Text = locationName;
    }

    public void SetFlagImageByPath(string flagPath)
    {
        if (_flagImage != null)
            UIHelpers.LoadImage(flagPath, _flagImage, null, typeof(LocationWidget));
        else
            Logger.LogWarning(nameof(LocationWidget), "Flag Image reference is missing");
    }
}
