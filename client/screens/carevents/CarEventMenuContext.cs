using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The context of an event's screen above the map.</summary>
public sealed class CarEventMenuContext(CarEventUI handler) : MenuContext(handler, ownerContext: null)
{
    public override void OnContextPushed()
    {
        (Handler as CarEventUI)?._Show();
        base.OnContextPushed();
    }

    public override void OnRemove()
    {
        (Handler as CarEventUI)?.Hide();
        base.OnRemove();
        // The screen is sliding out: nothing on it may stay selected.
        if (EventSystem.Current is { IsSelecting: false } events)
            events.Select(null);
    }

    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);
}
