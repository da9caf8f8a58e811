using SeasonalContent;
using Zorvik.Race;

namespace Zorvik.UI;

/// <summary>Offers a test drive of the event's car before the event begins.</summary>
public sealed class CarEventTestDriveUI : ICarEventMenu
{
    /// <summary>The title on the button, with the placeholder "%%carName%%".</summary>
    [Authored]
    internal LocalizedRichText _eventTitleButton = null!;

    [Authored]
    internal Label _timeLeftText = null!;

    [Authored]
    internal Button _buttonTestDrive = null!; // Stored, but nothing uses it.

    private bool _clicked;

    public Button ButtonTestDrive => _buttonTestDrive;

    public override void Bind(CarEventAgent agent)
    {
        base.Bind(agent);
        _eventTitleButton.AddReplacementString("%%carName%%", CarName);
    }

    /// <summary>Bound to the button.</summary>
    public void OnTestDriveClicked()
    {
        if (_clicked || CarEventHelpers.GetCarEventAgent(CarEventProfile)?.GenerateRaceModeData() is not { } data)
            return;
        _clicked = true;
        TestDriveHelper.LaunchTestDrive(data);
    }

    protected override void ShowTimeLeft(string time) => _timeLeftText.Text = time;
}
