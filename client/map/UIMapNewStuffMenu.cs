using Zorvik.UI;

/// <summary>What a part of the map that has just opened brings, a card for each thing.</summary>
public sealed class UIMapNewStuffMenu : IMenu
{
    [Authored] internal ScrollRectSnap _scrollRect = null!;

    public bool IsOnLastItem() => _scrollRect.IsOnLastItem();
    public void ScrollToNext() => _scrollRect.ScrollToNext();
    public void ScrollToPrevious() => _scrollRect.ScrollToPrevious();
}
