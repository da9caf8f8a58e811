using Zorvik.UI;

namespace Zorvik.Inputs;

/// <summary>Turns what the player's devices do into events for the game's screens, and has the help bar explain them.</summary>
public sealed class ZorvikStandaloneInputModule : PlainInputModule
{
    [Authored(Optional = true)] internal UIHelpBar? _helpBar;
    [Authored(Optional = true)] internal StandaloneActionSetBindings? _defaultBindings;

    /// <summary>Seconds after which a held submit means more, and still more.</summary>
    [Authored] internal float _holdDuration = 0.4f, _longHoldDuration = 2f;

    /// <summary>How the player walks through menus; none before there are devices.</summary>
    public StandaloneActionSet? ActionSet { get; private set; }

    /// <summary>The one in use, if it is the game's.</summary>
    public static ZorvikStandaloneInputModule? Module() => EventSystem.Current?.CurrentModule as ZorvikStandaloneInputModule;

    /// <summary>Each screen asks for the bar that suits it when it gets the focus.</summary>
    public static void SetHelpBarType(HelpBarType type)
    {
        if (Module() is { _helpBar: { } bar } && bar != null) bar.SetHelpBarType(type);
    }

    /// <summary>A finger lies on the television's remote.</summary>
    public static bool IsSiriRemoteTouching() => InputManager.MainDevice is SiriRemoteInputDevice remote && remote.IsTouching();

    public override void Process()
    {
        base.Process();
        if (ActionSet is null && InputManager.HasMainDevice())
        {
            StandaloneActionSetBindings bindings = _defaultBindings ?? DataAsset.Create<StandaloneActionSetBindings>();
            ActionSet = StandaloneActionSet.CreateActionSet(bindings, _holdDuration, _longHoldDuration, InputManager.MainDevice);
        }
        // Escape has gone its way as a cancel already.
        if (EventSystem.SendsNavigation && ActionSet is { pause.WasPressed: true } && !Keyboard.WentDown(Key.Escape))
            MenuContextContainer.Instance.MenuContextManager.GetLastContext()?.OnMenu(GetBaseEvent());
    }

    protected override void OnDestroy()
    {
        ActionSet?.Destroy();
        base.OnDestroy();
    }
}
