using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;
using static Zorvik.UI.UISoundManager;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the rewards of a session: a summary, then tickets, then a blueprint. No session opens this panel yet.</summary>
public sealed partial class GrandPrixEndRaceRewardPanel : RnDUIComponent
{
    private const int Idle = -1;
    private const int RecapStep = 0;
    private const int TicketsStep = 1;
    private const int BlueprintStep = 2;
    private const int WaitStep = 3;

    private const string SecondStepClip = "RecapHolder_Step2";

    [Authored]
    internal GrandPrixEndRaceRecapPanel _recapPanel = null!;

    [Authored]
    internal ClipPlayer? _recapHolderAnimationGenerator;

    [Authored]
    internal string _winAnimation = "";

    [Authored]
    internal string _lostAnimation = "";

    [Authored]
    internal SceneObject _ticketsRewardHolder = null!;

    [Authored]
    internal Label? _ticketsValueText;

    [Authored]
    internal Label? _sector1RewardText;

    [Authored]
    internal Label? _sector2RewardText;

    [Authored]
    internal Label? _sector3RewardText;

    /// <summary>In real seconds.</summary>
    [Authored]
    internal float _delayBeforeResults = 5f;

    private int _currentStep = Idle;
    private bool _needToShowKivoTickets;
    private float _rewardMultiplier = 1f;
    private float _secondsWaited;
    private Listeners<Action> _close;

    /// <summary>Raised once when the panel has closed.</summary>
    public event Action CloseEvent
    {
        add => _close.Add(value);
        remove => _close.Remove(value);
    }

    public void Initialize(GrandPrixEndRacePanel grandPrixEndRacePanel, GrandPrixRaceMode grandPrixRaceMode, Action onClose)
    {
        _currentStep = Idle;
        _needToShowKivoTickets = false;
        _needToShowBlueprint = false;
        _recapPanel.Initialize(grandPrixEndRacePanel, grandPrixRaceMode);
        SetRewards(grandPrixRaceMode.GrandPrixRewardsHolder);
        CloseEvent += onClose;
    }

    public void SetRewards(GrandPrixRewardsHolder? holder)
    {
        if (_recapHolderAnimationGenerator is { } before)
            before.Enabled = false;
        _currentStep = RecapStep;
        _ticketsRewardHolder.SetActive(false);
        _blueprintAnimationHolder?.SetActive(false);
        if (holder is null)
            return;
        UpdateSectorsRewards();
        SetUpSectorsRewards(holder);
        if (_recapHolderAnimationGenerator is not { } recap)
            return;
        recap.Clip = recap[holder.IsPlayerWinner ? _winAnimation : _lostAnimation]?.Clip;
        recap.PlaysAutomatically = true;
        recap.Enabled = true;
        recap.Stop();
        recap.Play();
    }

    /// <summary>Writes the points for a sector, such as "+20", at the end of each sector's label.</summary>
    public void UpdateSectorsRewards()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
            return;
        int points = (int)MathF.Round(settings.KivoDuelSettings.ResourcePointsPerSector * _rewardMultiplier);
        ReadOnlySpan<Label?> sectorLabels = [_sector1RewardText, _sector2RewardText, _sector3RewardText];
        foreach (Label? label in sectorLabels)
            if (label is not null)
                label.Text = $"{label.Text.Split('+')[0]} +{points}";
    }

    public void UpdateRewardsMultiplier(float multiplier) => _rewardMultiplier = multiplier;

    public void UpdateValues(GrandPrixRewardsHolder holder) => SetUpSectorsRewards(holder);

    public void SetUpSectorsRewards(GrandPrixRewardsHolder holder)
    {
        Label?[] labels = [_sector1RewardText, _sector2RewardText, _sector3RewardText];
        for (int i = 0; i < labels.Length; i++)
        {
            if (!holder.TryGetPlayerSectorChrono(i, out float player))
                player = -1f;
            if (!holder.TryGetObjectiveSectorChrono(i, out float objective))
                objective = -1f;
            if (labels[i] is { } label)
                label.Enabled = isSectorCompleted(player, objective);
        }
    }

    public bool isSectorCompleted(float playerSector, float opponentSector)
    {
        bool isSlower = playerSector > opponentSector && !Maths.Approximately(playerSector, opponentSector);
        bool isRivalBeaten = opponentSector < 0f || (opponentSector > 0f && !isSlower);
        return playerSector > 0f && isRivalBeaten;
    }

    public void SetUpTicketsRewards(int nbTicketsEarned)
    {
        if (nbTicketsEarned < 1 || _ticketsValueText is null)
            return;
        _ticketsValueText.Text = $"{TextIcon.KIVO_TICKETS} +{nbTicketsEarned}";
        _needToShowKivoTickets = true;
    }

    // Called at the end of each clip.

    public void RecapDisplayEnded()
    {
        if (_currentStep != RecapStep)
            return;
        _recapHolderAnimationGenerator?.JumpToEnd();
        if (_recapHolderAnimationGenerator is { } recap)
            recap.PlaysAutomatically = false;
        if (!_needToShowKivoTickets && !_needToShowBlueprint)
        {
            Wait();
            return;
        }
        _recapHolderAnimationGenerator?.Play(SecondStepClip);
        if (!_needToShowKivoTickets)
        {
            ShowBlueprint();
            return;
        }
        _currentStep = TicketsStep;
        _ticketsRewardHolder.SetActive(true);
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
        _ticketsRewardHolder.SetActive(false);
        ShowBlueprint();
    }

    // Bound to the buttons.

    public void SkipTouchButton()
    {
        switch (_currentStep)
        {
            case RecapStep:
                RecapDisplayEnded();
                break;
            case TicketsStep:
                KivoTicketDesplayEnded();
                break;
            case BlueprintStep:
                BlueprintDisplayEnded();
                break;
            case WaitStep:
                Close();
                break;
        }
    }

    public void ContinueButtonClick() => Close();

    public void Close()
    {
        _currentStep = Idle;
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundAction.Confirm);
        SceneObject.SetActive(false);
        Action? closed = _close.Alive;
        Reset();
        closed?.Invoke();
    }

    public void Reset() => _close = default;

    protected override void OnFrame()
    {
        if (_currentStep != WaitStep)
            return;
        _secondsWaited += Clock.UnscaledFrameTime;
        if (_secondsWaited >= _delayBeforeResults)
            Close();
    }

    protected override void OnDestroy() => Reset();

    private void Wait()
    {
        _currentStep = WaitStep;
        _secondsWaited = 0f;
    }
}
