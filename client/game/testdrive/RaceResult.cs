namespace Zorvik.Driving;

/// <summary>Tells how a race ended, and where one may go from there, while the car drives on by itself.</summary>
public sealed class RaceResult : Component
{
    /// <summary>In seconds: first one sees oneself cross the line.</summary>
    private const float Delay = 2.5f;

    [Authored] internal SceneObject _screen = null!;
    [Authored] internal Label _place = null!, _time = null!, _best = null!;

    private float _wait;

    /// <param name="time">Of the whole race, in seconds.</param>
    /// <param name="best">The best lap.</param>
    public void Show(int place, int carCount, float time, float best)
    {
        _place.Text = $"{place}/{carCount}";
        (_time.Text, _best.Text) = (Format(time), Format(best));
        _wait = Delay;
    }

    public void Hide()
    {
        _wait = 0f;
        _screen.SetActive(false);
    }

    // Bound to a button.
    public void GoToMainMenu()
    {
        if (GameManager.TryGetInstance is { } game && !game.IsPaused())
            game.PopToSpecificMode(SceneNames.MainMenu, GameManager.DunvikGameModes.MainMenu);
    }

    protected override void OnFrame()
    {
        if (_wait <= 0f || GameManager.TryGetInstance?.IsPaused() == true) return;
        _wait -= Clock.FrameTime;
        if (_wait > 0f) return;
        _screen.SetActive(true);
    }

    private static string Format(float seconds) => StringFormattingTools.FormatLapTime((int)(seconds / 60f), seconds % 60f);
}
