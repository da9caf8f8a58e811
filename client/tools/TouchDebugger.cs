using System.Globalization;
using System.Text;

namespace Zorvik.Inputs;

/// <summary>Marks every touch on the screen.</summary>
public sealed class TouchDebugger : Component
{
    [Authored]
    internal TouchDebuggerUI _touchUITemplate = null!;

    [Authored]
    internal UiRect _uiParent = null!;

    private readonly List<TouchDebuggerUI> _currentUIs = [];

    protected override void OnEnable() => TouchDeviceInputManager.MultiTouch += OnMultiTouch;

    protected override void OnDisable()
    {
        TouchDeviceInputManager.MultiTouch -= OnMultiTouch;
        foreach (TouchDebuggerUI mark in _currentUIs)
            Destroy(mark.SceneObject);
        _currentUIs.Clear();
    }

    private void OnMultiTouch(TouchData data)
    {
        if (data.IsOver)
            RemoveTouchUI(data);
        else if (data.Phase == TouchPhase.Began)
            AddTouchUI(data);
        else
            MoveTouchUI(Find(data), data);
    }

    private TouchDebuggerUI? Find(TouchData data) => _currentUIs.Find(mark => mark.FingerId == data.FingerId);

    private void AddTouchUI(TouchData data)
    {
        TouchDebuggerUI mark = Clone(_touchUITemplate, _uiParent);
        mark.SceneObject.SetActive(true);
        _currentUIs.Add(mark);
        MoveTouchUI(mark, data);
    }

    /// <param name="mark">Null for touches that began before this component was enabled.</param>
    private static void MoveTouchUI(TouchDebuggerUI? mark, TouchData data) => mark?.ShowTouch(data);

    private void RemoveTouchUI(TouchData data)
    {
        if (Find(data) is not { } mark)
            return;
        _currentUIs.Remove(mark);
        Destroy(mark.SceneObject);
    }
}

/// <summary>The mark of one touch.</summary>
public sealed class TouchDebuggerUI : UiBehaviour
{
    [Authored]
    internal Label? _fingerIdText;

    [Authored]
    internal Label? _coordsText;

    [Authored]
    internal Label? _deltaCoordsText;

    private readonly StringBuilder _stringBuilder = new();

    /// <summary>-1 before the first touch.</summary>
    public int FingerId { get; private set; } = -1;

    public void ShowTouch(TouchData data)
    {
        FingerId = data.FingerId;
        if (_fingerIdText != null)
            _fingerIdText.Text = data.FingerId.ToString(CultureInfo.InvariantCulture);
        Show(_coordsText, "Coords", data.Position);
        Show(_deltaCoordsText, "Delta", data.DeltaPosition);
        Transform.Position = new Vector3(data.Position.X, data.Position.Y, 0f);
    }

    private void Show(Label? label, string name, Vector2 value)
    {
        if (label != null)
            label.Text = _stringBuilder.Clear().Append(CultureInfo.InvariantCulture, $"{name} : ({value.X:F0}, {value.Y:F0})").ToString();
    }
}
