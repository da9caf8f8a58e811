using Zorvik.Common.Player;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.Tests.Game;
using static GameManager;

namespace Zorvik.Tests.Social;

/// <summary>Tests the first visit to another player's host, which has no data about the visitor yet.</summary>
public sealed class JoinedGameTests : ShippedGameTest
{
    [Fact]
    public void FirstVisitToAHostSkipsTheTutorialExceptTheName()
    {
        string home = Path.Combine(DataFolder, "home");
        StoreSettings(home);

        // The first visit copies the player's settings, but not the club membership.
        Preferences.CopyToNewFolder(home, DataFolder, PersonalSettings.Contains);
        Launch();
        ModalWindowQueue.Instance.Pause();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal("ger", Preferences.GetText(LanguageManager.LANGUAGE_KEY));
        Assert.Equal("H", Preferences.GetText("Controls.Horn"));
        Assert.Equal(0.25f, Preferences.GetFloat(PreferencesProfile.MusicVolumeStoredPrefKey));
        Assert.False(Preferences.Has("ClubMember") || KeyStore.Get("ClubCode") is not null);
        // The services are notified that the player has finished the tutorial.
        Await(static () => KivoPlayerProfile.Current is { Ranking.LeagueTier: < KivoConstants.TUTORIAL_LEAGUE }, "the first real league");
        Assert.NotEmpty(KivoPlayerProfile.Current!.RndProfile.GenerateOwnedPartsList());
        EnterName();
        // After the news, the player is in the main menu. No lesson may open another page.
        for (int i = 0; i < 20 && MenuContext.MenuContextManager.GetLastContext()?.Handler is not UIMainMenu; i++)
            OneDevice.Tap(Key.Escape);
        StepFrames(120);
        Assert.Equal(MainMenuPage.Duel, MainMenuNavigator.Instance.FocusedButton?.Page);
        Assert.True(MenuContext.MenuContextManager.GetLastContext()?.Handler is UIMainMenu);

        Preferences.SetText(LanguageManager.LANGUAGE_KEY, "fra");
        GameLoop.Stop();
        Preferences.CopyToNewFolder(home, DataFolder, PersonalSettings.Contains);
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(120);
        Assert.Equal("fra", Preferences.GetText(LanguageManager.LANGUAGE_KEY));
        Assert.Null(Scenes.FindComponent<Tuto_ProfilePanel>());
    }

    /// <summary>Stores the settings of a player who has finished the tutorial on their own machine.</summary>
    private static void StoreSettings(string home)
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = home, ContentFolder = ShippedFolder });
        Preferences.SetInt(KivoConstants.EULA_ACCEPTED_KEY, 1);
        for (int lesson = 1; lesson <= 6; lesson++)
            Preferences.SetInt($"{TutorialManager.TUTORIAL_SAVE_PREFIX}{lesson}", 1);
        Preferences.SetInt($"{TutorialManager.TUTORIAL_SAVE_PREFIX}{TutorialManager.NameTutorialId}", 1);
        Preferences.SetInt(TutorialManager.ONBOARDING_COMPLETE_KEY, TutorialManager.ONBOARDING_COMPLETE_VALUE);
        Preferences.SetText(LanguageManager.LANGUAGE_KEY, "ger");
        Preferences.SetText("Controls.Horn", "H");
        Preferences.SetFloat(PreferencesProfile.MusicVolumeStoredPrefKey, 0.25f);
        Preferences.SetText("GivenNickname", "ADA L");
        Preferences.SetText("GivenShortName", "ADA");
        Preferences.SetInt("ClubMember", 1);
        KeyStore.Set("ClubCode", "ABCDEFGHJKLM");
        GameLoop.Stop();
    }

    /// <summary>The name dialog appears after the news, and contains the player's names.</summary>
    private static void EnterName()
    {
        Await(static () => Scenes.FindComponent<Tuto_ProfilePanel>() is not null, "the name dialog");
        Assert.True(FindQuestion() is null, "the question is seen before its turn");
        ModalWindowQueue.Instance.Unpause();
        Await(static () => AreNewsOpen() || FindQuestion() is not null, "something to read");
        StepFrames(60);
        // The news and the name dialog are shown one after the other.
        Assert.True(AreNewsOpen() != (FindQuestion() is not null), "the name dialog covers the news");
        for (int i = 0; i < 10 && FindQuestion() is null; i++)
            OneDevice.Tap(Key.Return);
        Tuto_ProfilePanel panel = FindQuestion()!;
        Assert.Equal("ADA L", panel._nicknameInputField.Text);
        Assert.Equal("ADA", panel._shortnameInputField.Text);
        panel._nicknameInputField.Text = "GUEST ONE";
        panel.OnSubmit();
        Await(static () => KivoPlayerProfile.Current!.Nickname == "GUEST ONE", "the player's name");
        Await(() => panel == null, "the end of the name dialog");
    }

    private static bool AreNewsOpen() => Scenes.FindComponent<WhatsNewWidget>() is { IsOpen: true };

    private static Tuto_ProfilePanel? FindQuestion() =>
        Scenes.FindComponent<Tuto_ProfilePanel>() is { Panel.ActiveInHierarchy: true } panel ? panel : null;
}
