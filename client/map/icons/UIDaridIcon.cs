namespace Zorvik.UI;

/// <summary>An icon that stays over a place of the world.</summary>
public class UIDaridIcon : Component
{
    [Authored] internal UiRect _rootRectTransform = null!;
    [Authored] internal Image _buttonNormal = null!;
    [Authored] internal UIDaridIconSelectable _selectable = null!;

    public UiRect RootRectTransform => _rootRectTransform;
    public Image ButtonNormal => _buttonNormal;
    public UIDaridIconSelectable Selectable => _selectable;

    /// <summary>What it stands over.</summary>
    public Transform? Place { get; set; }
    public UIDaridIconMenu? Menu { get; set; }

    public bool IsBoundsOnScreen() => Menu is { } menu && menu.IsOnScreen(this);
}

/// <summary>What is pressed of such an icon.</summary>
public class UIDaridIconSelectable : Button
{
    public UIDaridIcon? DaridIcon { get; set; }
}
