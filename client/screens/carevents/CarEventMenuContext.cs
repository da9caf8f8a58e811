using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>An event lies over the map.</summary>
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
        // What is on its way out can't be pressed.
        if (EventSystem.Current is { IsSelecting: false } events) events.Select(null);
    }

    public override void SetupHelpBar() => ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);
}
