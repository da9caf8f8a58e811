using SeasonalContent;

namespace Zorvik.UI;

/// <summary>Before an event begins, its car can be tried.</summary>
public sealed class CarEventTestDriveUI : ICarEventMenu
{
    private bool _clicked;

    /// <summary>Bound to the button.</summary>
    public void OnTestDriveClicked()
    {
        if (_clicked || Agent is not CarEventAgentPreview preview) return;
        _clicked = true;
        preview.LaunchTestDrive();
    }
}
