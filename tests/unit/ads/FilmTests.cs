using Ads;
using Zorvik.Kivo.Ads;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.UI.Ads;
using Zorvik.Network;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Ads;

/// <summary>Rewarded video ads in the running game.</summary>
public sealed class FilmTests : ShippedGameTest
{
    [Theory]
    [InlineData("pad")]
    [InlineData("keys")]
    [InlineData("mouse")]
    public void AdIsRewardedOnlyIfWatchedToTheEnd(string device)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OneDevice hand = new(device);
        hand.PlugIn();
        StepFrames(90);
        KivoPlayerProfile player = KivoPlayerProfile.Current!;
        KivoAdButton button = Scenes.FindComponent<KivoAnimatedAdButton>()!;
        Assert.False(button._visualContainer.ActiveSelf);
        // New players aren't offered ads.
        player.Ranking.LeagueTier = 5;
        KivoAdsGameplayManager.Instance.RefreshVisibleAdButtons();
        Assert.True(button._button.Interactable && button._visualContainer.ActiveSelf);
        float tickets = player.WalletProfile.GetCurrency(Consumable.KivoTicket);
        float volume = Volume;

        hand.Choose(button._button);
        Await(() => VideoAdScreen.Instance._panel.SceneObject.ActiveInHierarchy, "the film");
        Assert.Equal(0f, Volume);
        StepFrames(300);
        hand.GoBack();
        StepFrames(60);
        Assert.Equal(tickets, player.WalletProfile.GetCurrency(Consumable.KivoTicket));
        Assert.Equal(volume, Volume);

        hand.Choose(button._button);
        StepFrames(60 * 13);
        Await(() => player.WalletProfile.GetCurrency(Consumable.KivoTicket) > tickets, "the tickets");
        Assert.Equal(volume, Volume);
        KivoAdData next = player.AdsProfile.GetAdData(KivoAdType.MainMenu)!;
        Await(
            () =>
                KivoAdsGameplayManager.Instance.GetButtonStateBasedOnAdType(KivoAdType.MainMenu, next)
                == KivoAdsGameplayManager.State.Unavailable,
            "the pause until the next one"
        );
        Assert.False(button._button.Interactable);
        Assert.NotEmpty(button._adCooldownText!.Text);
    }

    /// <summary>After the video, the game selects "Find a rival". A late press that was meant for the video must not start a duel.</summary>
    [Theory]
    [InlineData("pad")]
    [InlineData("keys")]
    public void ExtraPressNeitherClosesTheAdNorStartsADuel(string device)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OneDevice hand = new(device);
        hand.PlugIn();
        StepFrames(90);
        KivoPlayerProfile.Current!.Ranking.LeagueTier = 5;
        KivoAdsGameplayManager.Instance.RefreshVisibleAdButtons();
        hand.GoTo(static control => ReferenceEquals(control, Scenes.FindComponent<KivoAnimatedAdButton>()!._button), "the film");
        hand.Press(pause: 12);
        Await(() => VideoAdScreen.Instance._panel.SceneObject.ActiveInHierarchy, "the film");
        hand.Press();
        Assert.True(VideoAdScreen.Instance._panel.SceneObject.ActiveInHierarchy);

        Await(() => !VideoAdScreen.Instance._panel.SceneObject.ActiveInHierarchy, "the end of the ad");
        UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
        SceneObject search = ((MainMenuMainPanel)menu.InitialPanel)._playDuelButton;
        StepFrames(5);
        Assert.Same(search, EventSystem.Current!.Selected);
        hand.Press();
        Assert.Same(menu.InitialPanel, menu.CurrentPanel);
        hand.Step(MoveDirection.Up);
        Assert.NotSame(search, EventSystem.Current.Selected);
        hand.Choose(search.GetComponent<Selectable>()!);
        Assert.Same(menu.MatchMakerPanel, menu.CurrentPanel);
    }

    [Fact]
    public void AdsOfAllTypesGiveTheirOwnReward()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        KivoPlayerProfile.Current!.Ranking.LeagueTier = 5;
        KivoAdsGameplayManager films = KivoAdsGameplayManager.Instance;
        List<KivoAdType> completed = [];
        List<KivoAdType> all = [KivoAdType.BoostDuelRewards, KivoAdType.DailyGift, KivoAdType.SkipChallenge, KivoAdType.MainMenu];
        foreach (KivoAdType type in all)
            KivoPlayerProfile.Current.AdsProfile.GetAdData(type)!.AdCompleted += () => completed.Add(type);
        foreach (KivoAdType type in all)
        {
            films.DisplayAd(type, null);
            StepFrames(60 * 13);
            // A second ad doesn't start while the reward for the first one is pending.
            films.DisplayAd(KivoAdType.MainMenu, null);
            Await(() => completed.Contains(type), $"{type}");
            VideoAdScreen.Instance.Skip();
            Await(() => !films.IsBusy, "the end of it");
        }
        Assert.Equal(all, completed);
        Assert.Contains(KivoAdType.DailyGift, completed);
    }

    /// <summary>If the services are unreachable after a video, the waiting indicator must not block the error message.</summary>
    [Fact]
    public void UnreachableServicesAfterAnAdDoNotBlockTheGame()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        KivoPlayerProfile.Current!.Ranking.LeagueTier = 5;
        KivoAdsGameplayManager films = KivoAdsGameplayManager.Instance;
        films.RefreshVisibleAdButtons();
        float volume = Volume;
        films.DisplayAd(KivoAdType.MainMenu, null);
        Await(() => VideoAdScreen.Instance._panel.SceneObject.ActiveInHierarchy, "the film");
        Assert.False(IsSignShown);
        IsNetworkCut = true;
        StepFrames(60 * 13);
        Assert.False(VideoAdScreen.Instance._panel.SceneObject.ActiveInHierarchy);
        Assert.Equal(volume, Volume);
        StepFrames(60 * 11);
        Assert.False(IsSignShown);
        // The reward is paid once the services are back.
        Assert.True(GSManager.Instance.IsWaitingFor<GSAdWatchedRequest>());
        ClearErrors();
    }

    private static bool IsSignShown => WaitingIndicator.Instance._waitingDisplay.ActiveInHierarchy;
    private static float Volume => AudioMixerManager.Instance.GetAudioMixerVolume(AudioMixerManager.AudioMixerType.Music);
}
