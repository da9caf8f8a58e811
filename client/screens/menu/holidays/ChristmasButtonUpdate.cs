using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The button that opens the holiday calendar. It's highlighted while a reward is available.</summary>
public sealed class ChristmasButtonUpdate : Component
{
    /// <summary>In seconds. The button is updated regularly, because the next door becomes available at midnight UTC.</summary>
    private const float CheckInterval = 2f;

    [Authored]
    internal SceneObject _passOwnedImage = null!;

    [Authored]
    internal SceneObject _highLightImage = null!;

    [Authored]
    internal ChristmasCalendar _christmasCalendar = null!;

    private float _secondsToCheck;

    // Bound to the button.
    public void OnClick() => _christmasCalendar.Show();

    public void UpdateOwnedPass() =>
        _passOwnedImage.SetActive(KivoPlayerProfile.Current?.ChristmasPassProfile.IsChristmasPassOwned() == true);

    public void UpdateHighLights() => _highLightImage.SetActive(_christmasCalendar.IsRewardToCollect());

    protected override void OnEnable() => _secondsToCheck = 0f;

    protected override void OnFrame()
    {
        _secondsToCheck -= Clock.UnscaledFrameTime;
        if (_secondsToCheck > 0f)
            return;
        _secondsToCheck = CheckInterval;
        UpdateOwnedPass();
        UpdateHighLights();
    }
}
