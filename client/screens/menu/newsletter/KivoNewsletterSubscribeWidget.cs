using System.Collections;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.UI;
using static Zorvik.Network.TarskNewsletterRestTool;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The subscription form for the newsletter. Opens automatically after the first duels, and a second time much later.</summary>
public sealed partial class KivoNewsletterSubscribeWidget : Singleton<KivoNewsletterSubscribeWidget>, IModalWindow
{
    /// <summary>Key that earlier versions have stored after asking the player.</summary>
    private const string ASK_NEWSLETTER_KEY_BEFORE_U125 = "askKivoNewsletter";

    /// <summary>Key for the number of times that the form was shown.</summary>
    private const string ASK_NEWSLETTER_KEY = "askKivoNewsletterAfterUpdate12_5";

    // Duels won after the tutorial. The form first opens after more than MIN_DUEL_WON_TO_ASK.
    private const int MIN_DUEL_WON_TO_ASK = 1;
    private const int MIN_DUEL_WON_TO_REASK = 70;

    /// <summary>Real seconds until the request counts as failed.</summary>
    private const double ResponseTimeout = 30.0;

    [Authored]
    internal SceneObject _popupParent = null!;

    /// <summary>A card with a button that opens the form. Active while the player can subscribe.</summary>
    [Authored]
    internal SceneObject? _invitation;

    /// <summary>false while a response is pending.</summary>
    private bool _isSubscriptionDone = true;
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    private static IPlayerProfileGameContext? Players => GameManager.TryGetInstance?.GetGameContext<IPlayerProfileGameContext>();

    /// <summary>Offers the subscription if it's due: now, or after the player has logged in.</summary>
    public void TryAskForSubscription(int currentLeague)
    {
        if (KivoPlayerProfile.Current?.IsSigned() == true)
            InviteIfDue(KivoPlayerProfile.Current);
        else if (Players is { } players)
            players._PlayerLoginHandler += InviteIfDue;
    }

    // Bound to the button.
    public void AskNewsletterSubscription() => Show();

    public bool IsNewsletterPopupActive() => _popupParent != null && _popupParent.ActiveInHierarchy;

    public void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);

    public void Show()
    {
        if (_popupParent.ActiveSelf)
            return;
        _popupParent.SetActive(true);
        ShowForm();
        StoredPrefsHelper.SetInt(ASK_NEWSLETTER_KEY, StoredPrefsHelper.TryGetInt(ASK_NEWSLETTER_KEY, out int shown) ? shown + 1 : 1);
        StoredPrefsHelper.Save();
        if (_popupParent.GetComponent<BaseUIHandler>() is { } screen)
            MenuContext.MenuContextManager.PushContext(new NewsletterMenuContext(screen, this));
    }

    public void Hide()
    {
        _popupParent.GetComponent<BaseUIHandler>()?.MenuContext?.Leave();
        _popupParent.SetActive(false);
        _windowClosedEvent.Alive?.Invoke(this);
    }

    // Bound to the buttons.

    public void OnBackButtonClicked() => Hide();

    public void OnConfirmButtonClicked() => TrySubscribleToNewsletter();

    private void TrySubscribleToNewsletter()
    {
        if (!_isSubscriptionDone || !TryValidInputData())
            return;
        SubscriptionDoneEvent += OnSubscriptionDone;
        InvalidSubscriptionEntry += OnEntriesRejected;
        _isSubscriptionDone = false;
        if (WaitingIndicator.TryGetInstance is { } indicator)
            indicator.DisplayWaiting(WaitSubscriptionResponse(), blockRaycasts: true);
        else
            StartRoutine(WaitSubscriptionResponse());
        Subscribe(ReadForm());
    }

    /// <summary>Requests the reward and closes the form. After a failure, the player can try again.</summary>
    public void OnSubscriptionDone(bool success)
    {
        EndWaiting();
        if (!success)
            return;
        PerformRewardSubscriptionRequest();
        if (_invitation != null)
            _invitation.SetActive(false);
        Hide();
    }

    public static void PerformRewardSubscriptionRequest()
    {
        if (GSManager.TryGetInstance is { } backend)
            backend.AddRequest(new GSRewardNewsletterSubscriptionRequest(null));
        else
            Logger.LogError(nameof(KivoNewsletterSubscribeWidget), "No GSManager instance found !");
    }

    protected override void OnFirstFrame()
    {
        if (_invitation != null)
            _invitation.SetActive(IsAvailable && KivoPlayerProfile.Current is { HasSubscribedToNewsletter: false });
    }

    protected override void OnDisable()
    {
        EndWaiting();
        if (Players is { } players)
            players._PlayerLoginHandler -= InviteIfDue;
    }

    /// <summary>Opens the form if the conditions are met. Players in the tutorial aren't asked.</summary>
    private void InviteIfDue(IPlayerProfile profile)
    {
        if (!profile.IsSigned())
            return;
        if (Players is { } players)
            players._PlayerLoginHandler -= InviteIfDue;
        if (
            !IsAvailable
            || profile is not KivoPlayerProfile player
            || player.Ranking.LeagueTier >= KivoConstants.TUTORIAL_LEAGUE
            || player.HasSubscribedToNewsletter
        )
            return;
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
        {
            Logger.LogError(nameof(KivoNewsletterSubscribeWidget), "KivoGameSettingsCatalog is null.");
            return;
        }
        if (StoredPrefsHelper.TryGetInt(ASK_NEWSLETTER_KEY_BEFORE_U125, out _))
            return;
        int won = player.Ranking.DuelsWon - settings.KivoOnBoardingSettings.OnBoardingRacesCount;
        if (
            StoredPrefsHelper.TryGetInt(ASK_NEWSLETTER_KEY, out int shown)
                ? shown == 1 && won >= MIN_DUEL_WON_TO_REASK
                : won > MIN_DUEL_WON_TO_ASK
        )
            Enqueue();
    }

    private void OnEntriesRejected(bool isRefused, List<SubscriptionField> fields) => EndWaiting();

    private IEnumerator WaitSubscriptionResponse()
    {
        double end = Clock.RealTime + ResponseTimeout;
        while (!_isSubscriptionDone && Clock.RealTime < end)
            yield return null;
        EndWaiting();
    }

    private void EndWaiting()
    {
        SubscriptionDoneEvent -= OnSubscriptionDone;
        InvalidSubscriptionEntry -= OnEntriesRejected;
        _isSubscriptionDone = true;
    }
}

/// <summary>The context of the form. Going back closes it.</summary>
public sealed class NewsletterMenuContext(BaseUIHandler handler, KivoNewsletterSubscribeWidget widget)
    : MenuContext(handler, null, DEFAULT_FLAGS | ContextFlags.Modal)
{
    protected override void _OnCancel(EventData? data) => widget.OnBackButtonClicked();
}
