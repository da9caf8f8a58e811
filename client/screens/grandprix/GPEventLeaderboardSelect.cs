/*
 * Switches its own object on or off and recolours the tab's images and labels to match. It doesn't
 * know the other parts of the page, so the caller has to deselect those.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A part of a leaderboard page. Selecting the part shows it and highlights its tab.</summary>
public sealed class GPEventLeaderboardSelect : Component
{
    [Authored]
    internal Image[] _images = [];

    [Authored]
    internal Label[] _texts = [];

    [Authored]
    internal Color _selectColor = Color.White;

    [Authored]
    internal Color _unselectColor = Color.Black;

    [Authored]
    internal Color _selectTextColor = Color.White;

    [Authored]
    internal Color _unselectTextColor = Color.Black;

    public void SetSelected(bool value)
    {
        SceneObject.SetActive(value);
        // Array entries without an image are skipped, and so are missing labels below.
        foreach (Image image in _images)
            if (image != null)
                image.Color = value ? _selectColor : _unselectColor;
        foreach (Label text in _texts)
            if (text != null)
                text.Color = value ? _selectTextColor : _unselectTextColor;
    }
}
