/*
 * Insets a screen's content at the left and right on displays with a notch, and checks each frame
 * whether that is still needed. Offsets are changed relative to their current values, so adding
 * and removing must alternate, which _areMarginsApplied tracks. An IPhoneXRootScalerIgnorer
 * registers with the scaler above it and widens its own object by the amount that the scaler takes
 * away.
 */
namespace Zorvik.UI;

/// <summary>Adds margins at the left and right of a screen's content on displays with a notch.</summary>
public sealed class IPhoneXRootScaler : Component
{
    /// <summary>In pixels.</summary>
    private const float MinNotchSize = 10f;

    /// <summary>Whether to add the margins on every display.</summary>
    [Authored]
    internal bool _forceIPhoneX;

    [Authored]
    internal float _margin = 120f;

    [Authored]
    internal SceneObject? _iPhoneXMarginsImage;

    private readonly List<IPhoneXRootScalerIgnorer> _ignorers = [];
    private bool _areMarginsApplied;

    public float Margin => _margin;

    /// <summary>
    /// Compares widths only. A screen 2000 wide with a safe area of 1900 differs by 100 and counts
    /// as notched; a difference of exactly 10 doesn't.
    /// </summary>
    public static bool IsNotchPhone() => MathF.Abs(Screen.Width - Screen.SafeArea.Width) > MinNotchSize;

    /// <summary>
    /// Call this only while the margins aren't applied, as a second call in a row would inset the
    /// content twice. ToggleMargins picks the right direction.
    /// </summary>
    public void AddMargins()
    {
        Inset((UiRect)Transform, _margin);
        foreach (IPhoneXRootScalerIgnorer ignorer in _ignorers)
            ignorer.OnScalerAddsMargins(_margin);
        _areMarginsApplied = true;
    }

    public void RemoveMargins()
    {
        // The negative size undoes AddMargins, provided that _margin hasn't changed since.
        Inset((UiRect)Transform, -_margin);
        foreach (IPhoneXRootScalerIgnorer ignorer in _ignorers)
            ignorer.OnScalerRemovesMargins(_margin);
        _areMarginsApplied = false;
    }

    public void ToggleMargins()
    {
        if (_areMarginsApplied)
            RemoveMargins();
        else
            AddMargins();
    }

    public void RegisterIgnorer(IPhoneXRootScalerIgnorer ignorer)
    {
        _ignorers.Add(ignorer);
        // Brings an ignorer up to date if it registers after the margins were added.
        if (_areMarginsApplied)
            ignorer.OnScalerAddsMargins(_margin);
    }

    public void UnregisterIgnorer(IPhoneXRootScalerIgnorer ignorer) => _ignorers.Remove(ignorer);

    public void ShowMargins()
    {
        if (_iPhoneXMarginsImage != null)
            _iPhoneXMarginsImage.SetActive(true);
    }

    public void HideMargins()
    {
        if (_iPhoneXMarginsImage != null)
            _iPhoneXMarginsImage.SetActive(false);
    }

    /// <summary>Reduces a rectangle on the left and the right side.</summary>
    internal static void Inset(UiRect rect, float size)
    {
        // The two offsets move the left and right edges towards each other: a size of 120 makes
        // the rectangle 240 narrower, and a negative size widens it.
        rect.OffsetMin += new Vector2(size, 0f);
        rect.OffsetMax -= new Vector2(size, 0f);
    }

    protected override void OnFirstFrame()
    {
        if (!_areMarginsApplied && (_forceIPhoneX || IsNotchPhone()))
            AddMargins();
    }

    protected override void OnFrame()
    {
        // Unless _forceIPhoneX is set, this also reverts margins that were toggled by hand and
        // don't match the display.
        if (!_forceIPhoneX && _areMarginsApplied != IsNotchPhone())
            ToggleMargins();
    }

    protected override void OnDestroy() => _ignorers.Clear();
}

/// <summary>Makes an object, such as a background, span the whole display regardless of the margins.</summary>
public sealed class IPhoneXRootScalerIgnorer : Component
{
    /// <summary>Whether the children keep the margins.</summary>
    [Authored]
    internal bool _dontAffectChildren;

    private IPhoneXRootScaler? _scaler;

    public void OnScalerAddsMargins(float margin) => Widen(margin);

    public void OnScalerRemovesMargins(float margin) => Widen(-margin);

    protected override void OnFirstFrame()
    {
        // Starts at the parent, so a scaler on this object itself isn't used.
        if (Transform.Parent is { } parent)
            _scaler = parent.SceneObject.GetComponentInParent<IPhoneXRootScaler>(includeInactive: true);
        if (_scaler != null)
            _scaler.RegisterIgnorer(this);
    }

    protected override void OnDestroy()
    {
        if (_scaler != null)
            _scaler.UnregisterIgnorer(this);
        _scaler = null;
    }

    private void Widen(float margin)
    {
        IPhoneXRootScaler.Inset((UiRect)Transform, -margin);
        // Insets the direct children by as much as this object grew on each side. When margins are
        // removed, both signs flip. Without the flag, the loop doesn't run at all.
        for (int i = 0; _dontAffectChildren && i < Transform.ChildCount; i++)
            if (Transform.GetChild(i) is UiRect child)
                IPhoneXRootScaler.Inset(child, margin);
    }
}
