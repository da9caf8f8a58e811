namespace Zorvik.UI;

public enum ElementAlignment
{
    Right = 0,
    Left = 1,
}

/// <summary>Places elements at the anchors, starting with the leftmost or the rightmost anchor.</summary>
public sealed class UIElementOrganizer : Component
{
    [Authored]
    internal ElementAlignment _elementAlignment;

    [Authored]
    internal List<UiRect> _anchors = [];

    public ElementAlignment ElementAlignment
    {
        get => _elementAlignment;
        set => _elementAlignment = value;
    }

    public List<UiRect> Anchors => _anchors;

    public void OrganizeElementsHorizontally(UiRect[] elements)
    {
        if (_anchors.Count < elements.Length)
        {
            Logger.LogWarning(GetType().FullName, "[UIElementOrganizer] Cannot organize more elements than anchors provided. Abort.");
            return;
        }
        // Read all positions first, because an element may be an anchor itself.
        Vector3[] places = [.. _anchors.Select(static anchor => anchor.Position).OrderBy(static place => place.X)];
        for (int i = 0; i < elements.Length; i++)
            elements[i].Position = places[_elementAlignment == ElementAlignment.Left ? i : places.Length - 1 - i];
    }
}
