using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tutorial;
using Zorvik.UI;
using static Zorvik.UI.UISoundManager;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the rewards of a duel one after the other: cups, tickets, and a box with parts. Then the results follow.</summary>
public sealed partial class DuelEndRaceRewardPanel : Component
{
    private const int Idle = -1;
    private const int RecapStep = 0;
    private const int TicketsStep = 1;
    private const int LootBoxStep = 2;
    private const int WaitStep = 3;

    private const string SecondStepClip = "RecapHolder_Step2";

    [Authored]
    internal ClipPlayer _recapHolderAnimationGenerator = null!;

    [Authored]
    internal string _winAnimation = "";

    [Authored]
    internal string _lostAnimation = "";

    /// <summary>In real seconds.</summary>
    [Authored]
    internal float _delayBeforeResults = 5f;

    [Authored]
    internal SceneObject _resultsHolder = null!;

    [Authored]
    internal SceneObject _continueButton = null!;

    private int _currentStep = Idle;
    private bool _needToShowKivoTickets;
    private bool _needToShowBlueprint;
    private bool _isVictoryShown;
    private float _secondsWaited;
    private Listeners<Action> _winSeriesDisplayedEvent;

    /// <summary>Raised when the victory animation has ended or has been skipped.</summary>
    public event Action WinSeriesDisplayedEvent
    {
        add => _winSeriesDisplayedEvent.Add(value);
        remove => _winSeriesDisplayedEvent.Remove(value);
    }

    /// <summary>Shows the rewards. Called once per duel. Later changes are passed to <see cref="UpdateValues"/>.</summary>
    public void SetRewards(DuelRewardsHolder holder)
    {
        _recapHolderAnimationGenerator.Enabled = false;
        _currentStep = RecapStep;
        ReadOnlySpan<SceneObject> hiddenParts = [_ticketsRewardHolder, _lootBoxAnimationHolder, _continueButton];
        foreach (SceneObject part in hiddenParts)
            part.SetActive(false);
        UpdateValues(holder);

        // Players in the tutorial league see the victory animation even if they have lost.
        _isVictoryShown = holder.IsPlayerWinner || (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague());
        _recapHolderAnimationGenerator.PlaysAutomatically = true;
        _recapHolderAnimationGenerator.Clip = _recapHolderAnimationGenerator[_isVictoryShown ? _winAnimation : _lostAnimation]?.Clip;
        _recapHolderAnimationGenerator.Enabled = true;
        _recapHolderAnimationGenerator.Stop();
        if (!_recapHolderAnimationGenerator.Play())
            RecapDisplayEnded();
    }

    public void UpdateValues(DuelRewardsHolder holder)
    {
        SetUpCupsPointsRewards(false, holder.DeltaCupsPoints);
        SetUpTicketsRewards(holder.KivoTickets);
        SetUpLootBoxRewards(holder.Rarity, holder.IsPlayerWinner);
        SetUpSectorsRewards(holder);
    }

    // Called at the end of each clip.

    public void RecapDisplayEnded()
    {
        if (_currentStep != RecapStep)
            return;
        _recapHolderAnimationGenerator.JumpToEnd();
        _recapHolderAnimationGenerator.PlaysAutomatically = false;
        if (_isVictoryShown)
            _winSeriesDisplayedEvent.Alive?.Invoke();
        if (!_needToShowKivoTickets && !_needToShowBlueprint)
        {
            Wait();
            return;
        }
        _currentStep = _needToShowKivoTickets ? TicketsStep : LootBoxStep;
        _cupsPointsRewardHolder.SetActive(false);
        _recapHolderAnimationGenerator.Play(SecondStepClip);
        (_needToShowKivoTickets ? _ticketsRewardHolder : _lootBoxAnimationHolder).SetActive(true);
    }

    public void KivoTicketDesplayEnded()
    {
        if (_currentStep != TicketsStep)
            return;
        _ticketsRewardHolder.GetComponent<ClipPlayer>()?.JumpToEnd();
        if (!_needToShowBlueprint)
        {
            Wait();
            return;
        }
        _currentStep = LootBoxStep;
        _ticketsRewardHolder.SetActive(false);
        _lootBoxAnimationHolder.SetActive(true);
    }

    public void BlueprintDisplayEnded()
    {
        if (_currentStep != LootBoxStep)
            return;
        _lootBoxAnimationHolder.GetComponent<ClipPlayer>()?.JumpToEnd();
        Wait();
    }

    // Bound to the buttons.

    public void ContinueButtonClick()
    {
        _currentStep = Idle;
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundAction.Confirm);
        _continueButton.SetActive(false);
        _resultsHolder.SetActive(true);
        SceneObject.SetActive(false);
    }

    public void SkipStep()
    {
        switch (_currentStep)
        {
            case RecapStep:
                RecapDisplayEnded();
                break;
            case TicketsStep:
                KivoTicketDesplayEnded();
                break;
            case LootBoxStep:
                BlueprintDisplayEnded();
                break;
            case WaitStep:
                ContinueButtonClick();
                break;
        }
    }

    protected override void OnFrame()
    {
        if (_currentStep != WaitStep)
            return;
        _secondsWaited += Clock.UnscaledFrameTime;
        if (_secondsWaited >= _delayBeforeResults)
            ContinueButtonClick();
    }

    protected override void OnDestroy() => _winSeriesDisplayedEvent = default;

    private void Wait()
    {
        _currentStep = WaitStep;
        _secondsWaited = 0f;
        _continueButton.SetActive(true);
    }
}
