namespace Zorvik.UI;

/// <summary>A continent's tab.</summary>
public sealed class FlagsContinentPanel : Component
{
    [Authored] internal Button _button = null!;

    public Button Button { get => _button; set => _button = value; }
}

/// <summary>The flags among which a player finds his own, continent by continent.</summary>
public sealed class FlagsPanel : OptionPanel
{
    [Authored] internal GridLayoutGroupDynamic _gridLayout = null!;

    private Listeners<Action<FlagsContinentPanel>> _flagsContinentChangeEvent;

    public event Action<FlagsContinentPanel> FlagsContinentChanged
    {
        add => _flagsContinentChangeEvent.Add(value);
        remove => _flagsContinentChangeEvent.Remove(value);
    }

    public GridLayoutGroupDynamic GridLayout => _gridLayout;

    // Bound to the tabs.
    public void DisplayContinent(FlagsContinentPanel panel) => _flagsContinentChangeEvent.Alive?.Invoke(panel);
}
