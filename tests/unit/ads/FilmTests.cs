using Ads;
using Zorvik.Kivo.Ads;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.UI.Ads;
using Zorvik.Network;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Ads;

/// <summary>Films that pay, in the running game.</summary>
public sealed class FilmTests : ShippedGameTest
{
    [Fact]
    public void AFilmPaysOnceItWasSeenToItsEnd()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        KivoPlayerProfile player = KivoPlayerProfile.Current!;
        KivoAdButton button = Scenes.FindComponent<KivoAnimatedAdButton>()!;
        Assert.False(button._visualContainer.ActiveSelf);
        // Newcomers aren't offered any.
        player.Ranking.LeagueTier = 5;
        KivoAdsGameplayManager.Instance.RefreshVisibleAdButtons();
        Assert.True(button._button.Interactable && button._visualContainer.ActiveSelf);
        float tickets = player.WalletProfile.GetCurrency(Consumable.KivoTicket), volume = Volume;

        button.OnButtonClick();
        Await(() => FilmScreen.Instance._panel.SceneObject.ActiveInHierarchy, "the film");
        Assert.Equal(0f, Volume);
        StepFrames(60);
        FilmScreen.Instance.Leave();
        StepFrames(60);
        Assert.Equal((tickets, volume), (player.WalletProfile.GetCurrency(Consumable.KivoTicket), Volume));

        button.OnButtonClick();
        StepFrames(60 * 13);
        Await(() => player.WalletProfile.GetCurrency(Consumable.KivoTicket) > tickets, "the tickets");
        Assert.Equal(volume, Volume);
        KivoAdData next = player.AdsProfile.GetAdData(KivoAdType.MainMenu)!;
        Await(() => KivoAdsGameplayManager.Instance.GetButtonStateBasedOnAdType(KivoAdType.MainMenu, next) == KivoAdsGameplayManager.State.Unavailable, "the pause until the next one");
    }

    /// <summary>Whatever the game says about lost services lies over the sign that waits for them.</summary>
    [Fact]
    public void AFilmThatNobodyPaysForLocksNothing()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        KivoPlayerProfile.Current!.Ranking.LeagueTier = 5;
        KivoAdsGameplayManager films = KivoAdsGameplayManager.Instance;
        films.RefreshVisibleAdButtons();
        float volume = Volume;
        films.DisplayAd(KivoAdType.MainMenu, null);
        Await(() => FilmScreen.Instance._panel.SceneObject.ActiveInHierarchy, "the film");
        Assert.False(IsSignShown);
        IsNetworkCut = true;
        StepFrames(60 * 13);
        Assert.Equal((false, volume), (FilmScreen.Instance._panel.SceneObject.ActiveInHierarchy, Volume));
        StepFrames(60 * 11);
        Assert.False(IsSignShown);
        // It is paid once they are back.
        Assert.True(GSManager.Instance.IsWaitingFor<GSAdWatchedRequest>());
        Forgive();
    }

    private static bool IsSignShown => WaitingIndicator.Instance._waitingDisplay.ActiveInHierarchy;
    private static float Volume => AudioMixerManager.Instance.GetAudioMixerVolume(AudioMixerManager.AudioMixerType.Music);
}
