using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The menu's way to the calendar. It calls while something waits there.</summary>
public sealed class ChristmasButtonUpdate : Component
{
    /// <summary>Seconds. Midnight brings the next door.</summary>
    private const float LookInterval = 2f;

    [Authored] internal SceneObject _passOwnedImage = null!, _highLightImage = null!;
    [Authored] internal ChristmasCalendar _christmasCalendar = null!;

    private float _untilLook;

    // Bound to the button.
    public void OnClick() => _christmasCalendar.Show();

    public void UpdateOwnedPass() => _passOwnedImage.SetActive(KivoPlayerProfile.Current?.ChristmasPassProfile.IsChristmasPassOwned() == true);
    public void UpdateHighLights() => _highLightImage.SetActive(_christmasCalendar.IsRewardToCollect());

    protected override void OnEnable() => _untilLook = 0f;

    protected override void OnFrame()
    {
        _untilLook -= Clock.UnscaledFrameTime;
        if (_untilLook > 0f) return;
        _untilLook = LookInterval;
        UpdateOwnedPass();
        UpdateHighLights();
    }
}
