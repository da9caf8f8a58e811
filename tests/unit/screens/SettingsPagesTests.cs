/*
 * Drives the settings pages of the launched game and checks what reaches the labels, the player
 * profile and the managers. Each test calls Open, which launches the game, waits for the main menu
 * and returns the settings panel; the tests then work the controls of its pages directly. A second
 * call of Open in a test plays the part of a restart, so panels and profiles fetched before it
 * must be fetched again. Settings and Levels look up the profile on each access and stay usable
 * across launches.
 */
using Analytics;
using MessageBoard;
using Social;
using SocialGameplay;
using Vehicle;
using Zorvik.GameManagement;
using Zorvik.Graphics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Tests.Game;
using Zorvik.Tests.Social;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Screens;

/// <summary>The main menu's settings, in the game as it ships.</summary>
public sealed class SettingsPagesTests : ShippedGameTest
{
    /// <summary>
    /// Looked up through the manager each time, so after a relaunch it gives the new profile rather
    /// than one kept from the launch before.
    /// </summary>
    private KivoSettingsProfile Settings => (KivoSettingsProfile)Manager.PlayerProfile!.SettingsProfile;

    [Fact]
    public void SettingsAreKeptAfterARestart()
    {
        SettingsMenuPanel panel = Open();
        // The header is hidden while the settings are open and returns with the back button, as
        // checked below. The search includes inactive objects so that it succeeds even if the menu
        // itself is hidden.
        Assert.False(Scenes.FindComponent<UIMainMenu>(includeInactive: true)!.Header!.SceneObject.ActiveSelf);
        panel.ShowPreferencesPanel();
        StepFrames(3);
        KivoAudioPanel audio = panel.GetComponentInChildren<KivoAudioPanel>()!;
        // The sliders count tenths: 7 is shown as "7/10" and stored as 0.7, while 0 is shown as
        // "Off".
        audio.MusicSlider.Value = 7f;
        audio.SoundSlider.Value = 0f;
        Assert.Equal(("7/10", "Off"), (audio._musicValueLabel.Text, audio._soundValueLabel.Text));
        panel.GetComponentInChildren<RacePanel>()!._kmh.IsOn = true;
        panel.GetComponentInChildren<VibrationChoice>()!._choice.IsOn = false;
        GraphicsChoice graphics = panel.GetComponentInChildren<GraphicsChoice>()!;
        // Each press moves on to another quality mode. From the mode of a fresh launch, two
        // presses arrive at Medium.
        for (int i = 0; i < 2; i++)
            graphics.OnPressed();
        Assert.Equal(GraphicsQualityMode.Medium, GraphicsQualityManager.QualityMode);
        Assert.Equal("Medium", graphics._value.GetComponent<Label>()!.Text);
        panel.ShowAssistPanel();
        KivoUIAssistanceMenu aids = panel.GetComponentInChildren<KivoUIAssistanceMenu>()!;
        Choose(aids, AssistancesProfile.Mode.Custom);
        // The aid sliders count quarters, so 2 is stored as 0.5, which is checked after the
        // restart.
        aids._brakeAssistSlider!.Slider.Value = 2f;
        for (int i = 0; i < 3; i++)
            aids.OnRacinglineTypeButtonClicked();
        panel.ShowLanguagePanel();
        StepFrames(2);
        panel.GetComponentInChildren<KivoLanguagesMenu>()!.ChangeLanguage("ger");
        panel.OnBackButtonClicked();
        Assert.True(Scenes.FindComponent<UIMainMenu>()!.Header!.SceneObject.ActiveSelf);
        Scenes.FindComponent<MainMenuOptions>()!.ShowSettingsPanel();
        // The panel keeps the page shown last, so closing and reopening the settings leads back to
        // the languages.
        Assert.Equal(SettingsMenuCategory.LanguageTab, panel.LastPanel);

        // Everything below is read after a new launch, so a value that was only held in memory
        // would fail here.
        panel = Open();
        var preferences = Manager.PlayerProfile!.PreferencesProfile;
        Assert.Equal(0.7f, preferences.MusicVolume);
        Assert.Equal(0f, preferences.SoundVolume);
        // Only the sound slider was moved, yet the interface sounds are off too: this page has one
        // slider for both volumes.
        Assert.Equal(0f, preferences.UISoundVolume);
        Assert.Equal(SpeedUnit.KMH, preferences.SpeedUnitValue);
        Assert.False(preferences.UseHapticFeedbacks);
        Assert.Equal("ger", LanguageManager.Instance.SelectedLanguageCode);
        Assert.Equal(GraphicsQualityMode.Medium, GraphicsQualityManager.Instance.CurrentGraphicsQualityMode);
        Assert.Equal(AssistancesProfile.Mode.Custom, Settings.AssistancesMode);
        Assert.Equal(0.5f, Settings.BrakingAssistance);
        // The stability slider wasn't moved, and its level is still full after the switch to
        // Custom.
        Assert.Equal(1f, Settings.AntiSkiddingAssistance);
        Assert.Equal(RacingLineDrawMode.None, Settings.RacingLineDrawMode);
        Assert.False(Settings.ShowRacingLine);
    }

    [Fact]
    public void AssistanceModesSetLevelsAndCustomLevelsAreRestored()
    {
        SettingsMenuPanel panel = Open();
        panel.ShowAssistPanel();
        KivoUIAssistanceMenu aids = panel.GetComponentInChildren<KivoUIAssistanceMenu>()!;
        // A first launch starts with Novice, and the sliders for single aids stay hidden until
        // Custom is chosen.
        Assert.Equal(AssistancesProfile.Mode.Novice, Settings.AssistancesMode);
        Assert.False(aids._customAssistsSlidersRoot!.ActiveSelf);
        Choose(aids, AssistancesProfile.Mode.Custom);
        aids._brakeAssistSlider!.Slider.Value = 1f;
        aids._stabilityAssistSlider!.Slider.Value = 3f;
        aids._steeringAssistSlider!.Slider.Value = 2f;
        Choose(aids, AssistancesProfile.Mode.Expert);
        // A preset replaces all four levels, here in the order braking, acceleration, stability,
        // steering.
        Assert.Equal((0.25f, 0.25f, 0.5f, 0f), Levels);
        Choose(aids, AssistancesProfile.Mode.Custom);
        // Back in Custom, the player's own levels return instead of Expert's: slider values 1, 3
        // and 2 give 0.25, 0.75 and 0.5. Acceleration isn't set directly in this test and is
        // expected at 0.25.
        Assert.Equal((0.25f, 0.25f, 0.75f, 0.5f), Levels);

        // An earlier version had a mode without any aids. Players who chose it keep it until they change an aid.
        StoredPrefsHelper.SetInt("AssistanceMode", (int)AssistancesProfile.Mode.Off);
        // Going to another page and back makes the aids page take up the mode that was just
        // written to the preferences.
        panel.ShowControlPanel();
        panel.ShowAssistPanel();
        Assert.Equal(AssistancesProfile.Mode.Off, Settings.AssistancesMode);
        Assert.Equal(0f, aids._unifiedAssistSlider!.NormalizedValue);
        Assert.Equal(0f, aids._stabilityAssistSlider.NormalizedValue);
        // Moving one aid leaves Off for Custom. Braking becomes 4 / 4 = 1, while stability keeps
        // the 0 of Off and doesn't return to the 0.75 of the earlier custom levels.
        aids._brakeAssistSlider.Slider.Value = 4f;
        Assert.Equal(AssistancesProfile.Mode.Custom, Settings.AssistancesMode);
        Assert.Equal(1f, Settings.BrakingAssistance);
        Assert.Equal(0f, Settings.AntiSkiddingAssistance);
    }

    [Fact]
    public void AnalyticsAreWrittenOnlyWithThePlayersConsent()
    {
        SettingsMenuPanel panel = Open();
        panel.ShowPreferencesPanel();
        KivoOtherSettingsPanel others = panel.GetComponentInChildren<KivoOtherSettingsPanel>()!;
        string notes = Path.Combine(Device.PersistentFolder, AnalyticsManager.LogFolder, "notes.jsonl");
        // Before the player answers, the switch reads "Off" and no file exists.
        Assert.Equal((false, "Off"), (File.Exists(notes), others._analyticsEnablerValue.Label!.Text));
        Answer("On");
        // The notes may be written some time after the switch, so the test waits for the session
        // start to appear. File.Exists comes first because ReadAllText throws if the file is
        // missing.
        Await(() => File.Exists(notes) && File.ReadAllText(notes).Contains("zv_session_start"), "the notes");
        Answer("Off");
        // The length after the refusal is the measure: neither the level-up event nor the next
        // launch may add a byte to the file.
        long length = new FileInfo(notes).Length;
        AnalyticsManager.Instance.GetService<UserService>()!.LevelUp(IPlayerProfileGameContext.GetAnalyticsPlayerData(), 2);
        panel = Open();
        Assert.True(Manager.PlayerProfile!.AnalyticsDenied);
        Assert.Equal(length, new FileInfo(notes).Length);

        // Presses the switch and waits until it can be pressed again. It is locked while the
        // services change over, so a following step must not run before this wait ends. The label
        // is the text expected afterwards.
        void Answer(string label)
        {
            others._analyticsEnabler.Clicked.Invoke();
            Assert.False(others._analyticsEnabler.Interactable);
            Await(() => others._analyticsEnabler.Interactable, "the services");
            Assert.Equal(label, others._analyticsEnablerValue.Label!.Text);
        }
    }

    [Fact]
    public void SocialAccountConnectsOnceAndAFailedDisconnectIsReported()
    {
        SettingsMenuPanel panel = Open();
        panel.ShowPreferencesPanel();
        KivoSocialPanel accounts = panel.GetComponentInChildren<KivoSocialPanel>()!;
        Assert.False(accounts._card!.ActiveSelf, "nothing can be connected here");
        TestNetwork network = TestNetwork.Use();
        // The rewards manager would request a reward, which the services don't give for the test network.
        EngineObject.DestroyNow(SocialRewardsManager.Instance);
        SharingAccountManager.Instance._allowedSocialTypes = [];
        // Runs once the test network is in place, and a few frames pass before the page is looked
        // at.
        SocialGameplayManager.Instance.InitializeManager();
        StepFrames(10);
        // The page is left and shown again so that its card takes the new network into account.
        panel.ShowControlPanel();
        panel.ShowPreferencesPanel();
        KivoSocialButton button = accounts._facebookConnection;
        // The test network is offered through this button only. The other one stays hidden.
        Assert.True(button._button.SceneObject.ActiveSelf);
        Assert.False(accounts._googlePlayConnection._button.SceneObject.ActiveSelf);
        Assert.Equal("Not connected", button._status.Text);
        // The second press comes while the first connection is still undecided. One answer from
        // the network must be enough to finish it.
        button._button.Clicked.Invoke();
        button._button.Clicked.Invoke();
        Await(() => network.SigningIn is not null, "the network's question");
        network.Decide(true);
        Await(() => button.Enabled, "the connection");
        Assert.Equal("On", button._status.Text);
        // The argument tells whether disconnecting failed: false passes silently, true opens a
        // dialog.
        accounts.OnDisconnection(false);
        Assert.False(ConfirmDialogManager.Instance.HaveCurrentMessage);
        accounts.OnDisconnection(true);
        Assert.True(ConfirmDialogManager.Instance.HaveCurrentMessage);
    }

    [Fact]
    public void TouchControlModesAreSwitchedInOrder()
    {
        SettingsMenuPanel panel = Open();
        var hands = panel.GetComponentInChildren<Inputs.TouchAvailableActivator>()!;
        // Touch is reported by hand, as no finger is put down in this test. The touch menu is
        // looked up only afterwards.
        hands.OnTouchActiveChanged(true);
        KivoUIControlsMenu_mobile menu = panel.GetComponentInChildren<KivoUIControlsMenu_mobile>()!;
        menu.SelectMode(ControllerMode.TiltB);
        // From TiltB the switch goes to the buttons, to the wheel and back to tilting, where it
        // arrives at TiltA and not at the TiltB it started from.
        ControllerMode[] steering = [ControllerMode.Buttons, ControllerMode.VirtualSteeringWheelAutoR, ControllerMode.TiltA];
        foreach (ControllerMode next in steering)
        {
            menu.SwitchSteeringMode();
            Assert.Equal(next, Settings.ControllerMode);
        }
        menu.SelectMode(ControllerMode.VirtualSteeringWheelAutoL);
        // Each press changes between automatic and manual throttle, and every second one also
        // changes the side of the wheel. Four presses lead back to the start.
        ControllerMode[] throttle =
        [
            ControllerMode.VirtualSteeringWheelManualL,
            ControllerMode.VirtualSteeringWheelAutoR,
            ControllerMode.VirtualSteeringWheelManualR,
            ControllerMode.VirtualSteeringWheelAutoL,
        ];
        foreach (ControllerMode next in throttle)
        {
            menu.SwitchAccelerationMode();
            Assert.Equal(next, Settings.ControllerMode);
        }
        // Gamepads have their own control mode, and the touch mode stays unchanged.
        menu.SelectMode(ControllerMode.GamePadA);
        // This is the last mode of the throttle round above, so choosing a gamepad mode has not
        // overwritten it.
        Assert.Equal(ControllerMode.VirtualSteeringWheelAutoL, Settings.ControllerMode);
        Assert.False(menu._steeringSwitchButton.Interactable);
    }

    /// <summary>
    /// Stability stands for the anti-skidding level. Each read takes the current values of the
    /// profile.
    /// </summary>
    private (float Braking, float Acceleration, float Stability, float Steering) Levels =>
        (Settings.BrakingAssistance, Settings.AccelerationAssistance, Settings.AntiSkiddingAssistance, Settings.SteeringAssistance);

    /// <summary>
    /// The positions of the unified slider are the numbers of the modes, so setting its value
    /// chooses a mode as a player's drag would.
    /// </summary>
    private static void Choose(KivoUIAssistanceMenu aids, AssistancesProfile.Mode mode) =>
        aids._unifiedAssistSlider!.Slider.Value = (int)mode;

    /// <summary>
    /// Accepting the terms in advance lets the launch reach the main menu without a stop. The
    /// settings can be opened only once that mode is active, hence the wait.
    /// </summary>
    private SettingsMenuPanel Open()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Scenes.FindComponent<MainMenuOptions>()!.ShowSettingsPanel();
        return Scenes.FindComponent<SettingsMenuPanel>()!;
    }
}
