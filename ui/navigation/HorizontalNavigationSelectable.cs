using Zorvik.Localization;

namespace Zorvik.UI;

[Storable]
public sealed class HorizontalNavigationSelectableEvent : EngineEvent<int>;

/// <summary>Lets the player choose one of several texts with left and right. An entry is a text or the key of a localised text.</summary>
public sealed class HorizontalNavigationSelectable : Selectable
{
    public enum HorizontalMovementDirection
    {
        Left = 0,
        Right = 1,
    }

    [Authored]
    internal Label _text = null!;

    [Authored]
    internal List<string> _entries = [];

    [Authored]
    internal HorizontalNavigationSelectableEvent _onIndexChanged = new();

    private int _currentIndex = -1;

    public int CurrentIndex
    {
        get => _currentIndex;
        set
        {
            if ((value == _currentIndex && value >= 0) || _entries.Count == 0)
                return;
            _currentIndex =
                value >= _entries.Count ? 0
                : value < 0 ? _entries.Count - 1
                : value;
            string entry = _entries[_currentIndex];
            _text.Text = LocalizationTools.Texts is { } texts && texts.HasString(entry) ? texts.GetString(entry) : entry;
            _onIndexChanged.Invoke(_currentIndex);
        }
    }

    public void Initialize(int index) => CurrentIndex = index;

    public void Navigate(HorizontalMovementDirection direction) => CurrentIndex += direction == HorizontalMovementDirection.Right ? 1 : -1;

    // Bound to the arrows beside the text.
    public void GoLeft() => Navigate(HorizontalMovementDirection.Left);

    public void GoRight() => Navigate(HorizontalMovementDirection.Right);

    public override void OnMove(AxisEventData data)
    {
        base.OnMove(data);
        if (data.Direction == MoveDirection.Right)
            GoRight();
        else if (data.Direction == MoveDirection.Left)
            GoLeft();
    }
}
