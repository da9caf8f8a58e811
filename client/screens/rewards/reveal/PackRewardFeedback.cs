using System.Collections;
using Zorvik.Graphics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Kivo.UI;

/// <summary>Shows parts as a pack of cards. The player opens the pack, turns one card after the other and then sees a summary.</summary>
public sealed partial class PackRewardFeedback : IRewardFeedback
{
    public const int NB_CARDS_DISPLAYED_IN_STACK_HIGH = 15;
    public const int NB_CARDS_DISPLAYED_IN_STACK_POOR = 5;

    // If a pack has at least this many cards, repeated regular or rare parts are turned automatically.
    public const int NB_CARDS_MIN_TO_SKIP_REGULAR = 20;
    public const int NB_CARDS_MIN_TO_SKIP_RARE = 100;

    /// <summary>In degrees.</summary>
    private const float MaxTilt = 3f;

    private enum Step
    {
        Closed,
        Filling,
        Opening,
        Revealing,
        Choosing,
        Summary,
        Storing,
    }

    /// <summary>Maximum offset of the cards from the centre of the pack.</summary>
    [Authored]
    internal Vector3 _packOffset = Vector3.One;

    [Authored]
    internal bool _randomizeOffset = true;

    /// <summary>Covers the screen. A press opens the pack or turns the next card.</summary>
    [Authored]
    internal Button _clickZone = null!;

    [Authored]
    internal SceneObject? _openHint;

    [Authored]
    internal RewardCard _partDisplayerTemplate = null!;

    [Authored]
    internal PackPartNumberFeedback _packNumberFeedback = new();

    [Authored]
    internal PackPartNumberFeedback _revealNumberFeedback = new();

    // Positions of the cards: at the start, in the open pack, after they are turned, and when they are moved away at the end.
    [Authored]
    internal Transform _cardsStartPos = null!;

    [Authored]
    internal Transform _cardsPackOpenPos = null!;

    [Authored]
    internal Transform _cardFlipGoal = null!;

    [Authored]
    internal Transform _cardStoreGoal = null!;

    [Authored]
    internal TranslationAnimation _cardsPackPos = null!;

    /// <summary>Contains the turned cards and moves them away at the end.</summary>
    [Authored]
    internal TranslationAnimation _animationContainer = null!;

    /// <summary>Contains the cards that aren't in use.</summary>
    [Authored]
    internal Transform _rootContainer = null!;

    // In seconds. The first one is for all cards together.
    [Authored]
    internal float _fillTime = 1f;

    [Authored]
    internal float _timeToReachPack = 1f;

    [Authored]
    internal float _timeToPackOpen = 1f;

    [Authored]
    internal float _timeToReveal = 1f;

    [Authored]
    internal float _timeToStore = 1f;

    [Authored]
    internal AnimationCurve _curveToPack = LinearCurve;

    [Authored]
    internal AnimationCurve _curveToOpenPack = LinearCurve;

    [Authored]
    internal AnimationCurve _curveToReveal = LinearCurve;

    [Authored]
    internal AnimationCurve _curveToStore = LinearCurve;

    [Authored]
    internal SoundClip? _soundToPack;

    [Authored]
    internal SoundClip? _soundToOpenPack;

    [Authored]
    internal SoundClip? _soundToReveal;

    [Authored]
    internal SoundClip? _soundToStore;

    // Parts of the current and the next pack. When a pack is shown, it is sorted so that the rarest parts are turned last.
    private readonly List<PerformancePartDescription> _partsEarned = [];
    private readonly List<PerformancePartDescription> _nextParts = [];

    // From bottom to top.
    private readonly List<RewardCard> _packCards = [];
    private readonly List<RewardCard> _revealedCards = [];

    private readonly Stack<RewardCard> _cardPool = [];

    private Step _step;
    private Routine? _animatePackFillRoutine;
    private int _maxCardsToDisplay = NB_CARDS_DISPLAYED_IN_STACK_POOR;

    /// <summary>Number of cards left in the pack.</summary>
    private int _currentCard;
    private bool _opensInventory;
    private Listeners<Action> _clickAllowedTrigger;

    /// <summary>Raised when all cards are in the pack, and when the player opens it.</summary>
    public event Action ClickAllowedTrigger
    {
        add => _clickAllowedTrigger.Add(value);
        remove => _clickAllowedTrigger.Remove(value);
    }

    public override bool HasReward => _partsEarned.Count > 0;

    private static AnimationCurve LinearCurve => AnimationCurve.Linear((0f, 0f), (1f, 1f));

    /// <summary>Number of existing cards, including unused ones.</summary>
    public int CardObjects => _packCards.Count + _revealedCards.Count + _cardPool.Count;

    public void SetPartsFeedback(IEnumerable<PerformancePartDescription> partsDescs) =>
        (_step == Step.Closed ? _partsEarned : _nextParts).AddRange(partsDescs);

    /// <summary>Shows the queued parts.</summary>
    /// <param name="callback">Called when the pack is closed, or immediately if there are no parts to show.</param>
    public void DisplayPack(Action? callback)
    {
        _callback = callback;
        CheckForUnopenedRewards(forceOpenPack: false);
        if (HasReward)
            StartOpening();
        else
            EndPack();
    }

    /// <summary>Shows these parts. The queued ones stay in the queue.</summary>
    /// <inheritdoc cref="DisplayPack"/>
    public void DisplayPackFromExternalList(IReadOnlyList<PerformancePartDescription> partsDesc, Action? callback)
    {
        _nextParts.InsertRange(0, _partsEarned);
        _partsEarned.Clear();
        _partsEarned.AddRange(partsDesc);
        DisplayPack(callback);
    }

    public void OnCloseClick()
    {
        if (_step != Step.Summary)
            return;
        _step = Step.Storing;
        _infosFeedback.SetActive(false);
        _animationContainer.EndTranslationEvent += OnClose;
        _animationContainer.AutoUnplugNextEvent = true;
        _animationContainer.Animate(null, _cardStoreGoal, _timeToStore, _curveToStore, _soundToStore);
    }

    /// <summary>Opens the page with the player's parts.</summary>
    public override void OnEquipClick()
    {
        _opensInventory = _step == Step.Summary;
        OnCloseClick();
    }

    public override void OnClose()
    {
        if (_step == Step.Closed)
            return;
        Stop(_animatePackFillRoutine);
        _revealNumberFeedback.Close();
        _packNumberFeedback.Close();
        _infosFeedback.SetActive(false);
        _partChoiceUI.Close();
        _revealAnimator.Transform.SetParent(_rootContainer, keepWorldPlace: false);
        _revealAnimator.SceneObject.SetActive(false);
        foreach (RewardCard card in _packCards.Concat(_revealedCards))
            ReturnToPool(card);
        _packCards.Clear();
        _revealedCards.Clear();
        _animationContainer.Reset();
        _cardsPackPos.Reset();
        Hide();
        if (_opensInventory)
            OpenInventory();
        EndPack();
    }

    /// <summary>Bound to <see cref="_clickZone"/>.</summary>
    public void OnClick()
    {
        if (_step == Step.Filling)
            OpenPack();
        else if (_step == Step.Revealing && _allowTopCardClick)
            FlipTopCard();
    }

    /// <summary>Opens the pack or turns the next card, like a press on the screen. Closes the pack after the last card.</summary>
    public override void OnBack()
    {
        if (_step is Step.Filling or Step.Revealing)
            OnClick();
        else
            base.OnBack();
    }

    protected override void OnDestroy()
    {
        _partsEarned.Clear();
        _nextParts.Clear();
        _clickAllowedTrigger = default;
        base.OnDestroy();
    }

    private static void OpenInventory()
    {
        if (Common.MainMenu.MainMenu.Current?.UIMainMenu is not { } menu)
            return;
        menu.OpenPage(MainMenuPage.RnD);
        (menu.CurrentPanel as RnDMenu)?.OpenNoFilterInventory();
    }

    private void EndPack()
    {
        _step = Step.Closed;
        _opensInventory = false;
        _partsEarned.Clear();
        _partsEarned.AddRange(_nextParts);
        _nextParts.Clear();
        Action? callback = _callback;
        _callback = null;
        callback.Alive?.Invoke();
    }

    private void StartOpening()
    {
        bool isPoor = GraphicsQualityManager.QualityMode is GraphicsQualityMode.Low or GraphicsQualityMode.Medium;
        _maxCardsToDisplay =
            isPoor || !GraphicsQualityManager.HasInstance ? NB_CARDS_DISPLAYED_IN_STACK_POOR : NB_CARDS_DISPLAYED_IN_STACK_HIGH;
        if (isPoor)
            _randomizeOffset = false;
        _partsEarned.Sort(static (a, b) => a.Rarity != b.Rarity ? b.Rarity.CompareTo(a.Rarity) : b.UniqueID.CompareTo(a.UniqueID));
        _step = Step.Filling;
        _currentCard = _partsEarned.Count;
        _revealedCount = 0;
        _autoDefiling = false;
        _sameCardsNumberIndicator.Text = "";
        _clickZone.SceneObject.SetActive(true);
        _openHint?.SetActive(true);
        Show();
        SetCurrentSelectable(_clickZone.SceneObject);
        _animatePackFillRoutine = StartRoutine(Fill());
    }

    /// <summary>Moves the cards into the pack. Only the topmost cards are animated.</summary>
    private IEnumerator Fill()
    {
        int count = Math.Min(_currentCard, _maxCardsToDisplay);
        for (int i = 0; i < count; i++)
        {
            RewardCard card = AddToPack(_currentCard - count + i, isOnTop: true);
            card.Transform.Position = _cardsStartPos.Position;
            card.MoveTo(_cardsPackPos.Transform, GetRandomOffset(), _timeToReachPack, _curveToPack, _soundToPack, null);
            yield return new WaitSeconds(_fillTime / count);
        }
        _clickAllowedTrigger.Alive?.Invoke();
    }

    private void OpenPack()
    {
        _step = Step.Opening;
        Stop(_animatePackFillRoutine);
        _clickAllowedTrigger.Alive?.Invoke();
        _openHint?.SetActive(false);
        foreach (RewardCard card in _packCards)
            card._moveAnimation.EndAnim(allowTriggerEnd: false);
        while (_packCards.Count < Math.Min(_currentCard, _maxCardsToDisplay))
            AddCardBelow();
        _cardsPackPos.EndTranslationEvent += OnPackOpened;
        _cardsPackPos.AutoUnplugNextEvent = true;
        _cardsPackPos.Animate(null, _cardsPackOpenPos, _timeToPackOpen, _curveToOpenPack, _soundToOpenPack);
        ReadOnlySpan<PackPartNumberFeedback> counters = [_packNumberFeedback, _revealNumberFeedback];
        foreach (PackPartNumberFeedback counter in counters)
        {
            counter.Open();
            counter.Total = _currentCard;
        }
        _packNumberFeedback.Current = _currentCard;
        _revealNumberFeedback.Current = 0;
    }

    private void OnPackOpened()
    {
        _step = Step.Revealing;
        _allowTopCardClick = true;
    }

    /// <summary>Adds the object of the next card below the visible ones.</summary>
    private void AddCardBelow()
    {
        int index = _currentCard - 1 - _packCards.Count;
        if (index >= 0)
            AddToPack(index, isOnTop: false).Transform.Position = _cardsPackPos.Transform.Position + GetRandomOffset();
    }

    private RewardCard AddToPack(int index, bool isOnTop)
    {
        if (!_cardPool.TryPop(out RewardCard? card))
            card = Clone(_partDisplayerTemplate);
        card.Transform.SetParent(_cardsPackPos.Transform, keepWorldPlace: false);
        card.SceneObject.SetActive(true);
        card.SetBack(_partsEarned[index]);
        card.Transform.LocalEulerAngles = new Vector3(0f, 0f, _randomizeOffset ? SharedRandom.Range(-MaxTilt, MaxTilt) : 0f);
        if (!isOnTop)
            card.Transform.SetAsFirstSibling();
        _packCards.Insert(isOnTop ? _packCards.Count : 0, card);
        return card;
    }

    private void ReturnToPool(RewardCard card)
    {
        card.ResetCard();
        card.Transform.SetParent(_rootContainer, keepWorldPlace: false);
        _cardPool.Push(card);
    }

    private Vector3 GetRandomOffset()
    {
        Vector3 offset = _randomizeOffset
            ? new Vector3(SharedRandom.Range(-_packOffset.X, _packOffset.X), SharedRandom.Range(-_packOffset.Y, _packOffset.Y), 0f)
            : _packOffset;
        return Vector3.Scale(offset, Transform.LossyScale);
    }

    private void Stop(Routine? routine)
    {
        if (routine is not null)
            StopRoutine(routine);
    }
}
