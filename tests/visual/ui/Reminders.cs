/*
 * Sets up the notification tester and the list of scheduled notifications on a page of their own.
 * Show signs the profile in, makes a PushManager if there is none, and assigns the labels and the
 * button that the two components use. Presses then waits until notifications are agreed to and
 * pushes them all through the tester.
 */
using Zorvik.Assets.Ui;
using Zorvik.Network;
using Zorvik.Notifications;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>The developers' page for notifications.</summary>
internal sealed class Reminders : GameScreen
{
    public override string Shows => "a button for each notification of the game, and a list of the scheduled ones";

    protected override void Show()
    {
        // Only signed-in players get reminders.
        GameManager.Instance.PlayerProfile!._State = SigninState.Signed;
        // A manager that already exists keeps its own settings. A new one gets three contents, and
        // Presses reads their count later.
        if (!PushManager.HasInstance)
        {
            PushManager pushes = new SceneObject("Pushes").AddComponent<PushManager>();
            pushes._settings = DataAsset.Create<PushSettings>();
            pushes._settings._pushContents =
            [
                .. new[] { "SHORT", "MEDIUM", "LONG" }.Select(static id => new PushContent { _pushUID = id }),
            ];
        }
        VerticalLayout[] columns = new PageFrame(Place, "MENU_RACE").Columns(1f, 2f);
        var tester = columns[0].SceneObject.AddComponent<NotificationTester>();
        tester._delayValue = UiKit.Text(columns[0], UiStyle.Title, "", UiStyle.Gold, UiAnchor.MiddleCenter).Sized(height: 70f);
        UiKit.Button(columns[0], "+ 30 s").Sized(height: UiStyle.ButtonHeight).OnClick(tester.AddDelay30s);
        UiKit.Button(columns[0], "- 10 s").Sized(height: UiStyle.ButtonHeight).OnClick(tester.SubDelay10s);
        tester._firstButton = UiKit.Button(columns[0], "", isMain: true).Sized(height: UiStyle.ButtonHeight);
        UiRect list = UiKit.Box(columns[1], "List").Sized(height: 700f);
        var debugger = list.SceneObject.AddComponent<NotificationDebugger>();
        debugger._notificationsList = UiKit.Text(list, UiStyle.Plain, "").At(UiAnchor.TopLeft, 0f, 0f, 1f, 1f);
        debugger._notificationsList.UiRect.Pivot = new Vector2(0.5f, 0.5f);
        // Has to sit on the tester's own object, because Presses finds the tester with
        // GetComponent.
        tester.SceneObject.AddComponent<Presses>();
    }

    /// <summary>Presses the button of each notification once.</summary>
    private sealed class Presses : Component
    {
        protected override void OnFrame()
        {
            // The agreement may come at any later frame, so it is checked again until it is there.
            if (!PushManager.NotifAgreed)
                return;
            for (int i = 0; i < PushManager.Instance.Settings.PushContents.Count; i++)
                GetComponent<NotificationTester>()!.PushNotification(i);
            // Without this, the next frame would push all notifications again.
            Enabled = false;
        }
    }
}
