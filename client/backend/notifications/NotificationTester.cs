/*
 * Builds one button per entry of PushSettings.PushContents on the first frame and labels it with
 * the entry's UID. A press goes through PushNotification to PushManager.Push with the delay that
 * the delay buttons have set. The position in PushContents ties everything together: it selects
 * the content, forms the key and indexes the press counter.
 */
using Zorvik.UI;

namespace Zorvik.Notifications;

/// <summary>Shows developers a button for each notification of the game. A press schedules the notification.</summary>
public sealed class NotificationTester : Component
{
    private const string BASE_KEY = "testNotification#";
    private const int MAX_DELAY = 300;

    /// <summary>The template for the other buttons.</summary>
    [Authored]
    internal ButtonClassic _firstButton = null!;

    [Authored]
    internal Label _delayValue = null!;

    /// <summary>Seconds.</summary>
    [Authored]
    internal int _delay = 10;

    private readonly List<ButtonClassic> _buttons = [];

    /// <summary>
    /// The number of presses of each button. This number makes each notification unique, because equal notifications are scheduled only once.
    /// </summary>
    private readonly Dictionary<int, int> _notificationCounter = [];

    public void AddDelay10s() => SetDelay(_delay + 10);

    public void SubDelay10s() => SetDelay(_delay - 10);

    public void AddDelay30s() => SetDelay(_delay + 30);

    public void SubDelay30s() => SetDelay(_delay - 30);

    /// <summary>
    /// The range is 0 to MAX_DELAY: at 290, adding 30 gives 320, which becomes 300; at 10,
    /// subtracting 30 gives 0.
    /// </summary>
    public void SetDelay(int value)
    {
        _delay = Math.Clamp(value, 0, MAX_DELAY);
        _delayValue.Text = $"{_delay}s";
    }

    public void PushNotification(int index)
    {
        if (PushManager.TryGetInstance is not { } pushes)
            return;
        // The first press of button 2 uses the key testNotification#2 with the value 0, the second
        // press the value 1.
        int count = _notificationCounter.GetValueOrDefault(index);
        pushes.Push(pushes.Settings.PushContents[index].PushUID, _delay, $"{BASE_KEY}{index}", $"{count}");
        _notificationCounter[index] = count + 1;
    }

    public void ClearButtons()
    {
        foreach (ButtonClassic button in _buttons)
        {
            button.Clicked.RemoveAllListeners();
            // The first button is the template and belongs to the scene, so it only loses its
            // listeners.
            if (button != _firstButton)
                Destroy(button.SceneObject);
        }
        _buttons.Clear();
    }

    protected override void OnFirstFrame()
    {
        // Brings the authored delay into range and fills the label before any press.
        SetDelay(_delay);
        int count = PushManager.TryGetInstance?.Settings.PushContents.Count ?? 0;
        for (int i = 0; i < count; i++)
        {
            ButtonClassic button = i == 0 ? _firstButton : EngineObject.Clone(_firstButton, _firstButton.Transform.Parent);
            // A for loop has one variable for all its rounds. Without this copy, each listener
            // would see the final value of i, which is past the end of the list.
            int index = i;
            button.Clicked.AddListener(() => PushNotification(index));
            button.GetComponentInChildren<Label>()!.Text = PushManager.Instance.Settings.PushContents[i].PushUID;
            _buttons.Add(button);
        }
    }

    protected override void OnDestroy() => ClearButtons();
}
