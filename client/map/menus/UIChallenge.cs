/*
 * Shows one challenge as a row and turns the player's clicks into state changes. Init binds the
 * row to a challenge, and UpdateAll then redraws it from that object. Accepting, refusing and
 * giving up all end in Change, which sends the new state to ChallengeTools; the answer comes back
 * in OnChallengeUpdated and redraws the row. While an answer is outstanding, _isUpdating blocks
 * further changes and confirmations. Racing is not handled here but passed on to the menu that
 * owns the row.
 */
using MessageBoard;
using Network;
using Zorvik.Common.Player;
using Zorvik.Localization;
using static QuorChallengeProfile;

namespace Zorvik.UI;

/// <summary>A row for one challenge: the opponent, the state of the challenge, and the player's options.</summary>
public sealed class UIChallenge : Component
{
    [Authored]
    internal Label _playerName = null!;

    [Authored]
    internal Label _status = null!;

    /// <summary>
    /// Optional, like the round and the bet: a row without this label skips the countdown.
    /// </summary>
    [Authored]
    internal Label? _timeLeft;

    [Authored]
    internal Label? _round;

    [Authored]
    internal Label? _bet;

    [Authored]
    internal SceneObject _raceButton = null!;

    [Authored]
    internal SceneObject _acceptButton = null!;

    [Authored]
    internal SceneObject _refuseButton = null!;

    [Authored]
    internal SceneObject _giveUpButton = null!;

    /// <summary>Debug button that advances the challenge without an opponent.</summary>
    [Authored]
    internal SceneObject? _nextStateDbgButton;

    [Authored]
    internal LocalizedString _pendingLocString = new();

    [Authored]
    internal LocalizedString _finishedLocString = new();

    [Authored]
    internal LocalizedString _cancelledLocString = new();

    [Authored]
    internal LocalizedString _yourTurnLocString = new();

    [Authored]
    internal LocalizedString _opponentTurnLocString = new();

    private QuorChallengeProfile? _challenge;
    /// <summary>
    /// Copy of the state at the last redraw. ConfirmGiveUp and the debug button decide by it, so it
    /// has to be refreshed through UpdateTurn whenever the challenge changes.
    /// </summary>
    private ChallengeState _currentStatus = ChallengeState.Finished;
    private UIChallengesMenu? _challengesMenu;
    /// <summary>
    /// True from the sending of a change until its answer, whether that is a success or a failure.
    /// </summary>
    private bool _isUpdating;

    /// <summary>The button for racing or for accepting the challenge, whichever is shown. Null if neither is.</summary>
    internal SceneObject? MainButton => Array.Find([_raceButton, _acceptButton], static button => button.ActiveSelf);

    /// <summary>
    /// The opponent's name is written here and not in UpdateAll, so a row that is given another
    /// opponent needs a new Init.
    /// </summary>
    public void Init(QuorChallengeProfile challenge, UIChallengesMenu? activeChallengesPanel)
    {
        _challenge = challenge;
        _challengesMenu = activeChallengesPanel;
        _playerName.Text = ChallengeTools.GetOpponentNickname(challenge);
        UpdateAll();
    }

    public void UpdateAll()
    {
        // OnEnable can run before Init, when there is no challenge to draw yet.
        if (_challenge is not { } challenge)
            return;
        UpdateTurn(challenge);
        // Counts the current round from 1: with 3 rounds and 3 left it shows 1/3, with 1 left 3/3.
        if (_round != null)
            _round.Text = $"{challenge.RoundCount - challenge.RoundLeft + 1}/{challenge.RoundCount}";
        if (_bet != null)
            _bet.Text = $"{challenge.Amount}";
        UpdateTimeLeft();
    }

    /// <summary>
    /// Separate from UpdateAll so that the menu can call it every second without redrawing the
    /// buttons and the status.
    /// </summary>
    public void UpdateTimeLeft()
    {
        if (_timeLeft == null || _challenge is not { } challenge)
            return;
        // Once the end date has passed the difference is negative, so it is held at 0.
        double left = Math.Max(0d, (challenge.EndDate - ZorvikTime.UtcNow).TotalSeconds);
        _timeLeft.Text = LocalizationTools.FormatDDHHMMSS((float)left, LocalizationTools.TimeSeparator.Space);
    }

    // Called by the buttons. The `Confirm` methods ask for a confirmation if the player could lose something.

    public void ConfirmAccept()
    {
        // Without a stake the player risks nothing, so the challenge is accepted without a
        // question.
        if (_challenge is { Amount: > 0 })
            ShowConfirmation("CHALLENGE_ASKACCEPT", OnAcceptChallengeButtonClicked);
        else
            OnAcceptChallengeButtonClicked();
    }

    /// <summary>Gives up the challenge. Asks for a confirmation if the opponent has already answered.</summary>
    public void ConfirmGiveUp()
    {
        // A pending challenge has not been accepted yet, so it can be withdrawn or refused without
        // a question.
        if (_currentStatus == ChallengeState.Pending)
            OnGiveUpButtonClicked();
        else
            ShowConfirmation("CHALLENGE_ASKGIVEUP", OnGiveUpButtonClicked);
    }

    public void OnRaceButtonClicked()
    {
        if (_challenge is { } challenge)
            _challengesMenu?.OnRaceButtonClicked(challenge);
    }

    /// <summary>
    /// Accepting moves the challenge from pending straight to the receiver's turn, so the player
    /// who accepts is the first to race.
    /// </summary>
    public void OnAcceptChallengeButtonClicked() => Change(ChallengeState.ReceiverTurn);

    /// <summary>Cancels the challenge. Also called to refuse one.</summary>
    public void OnGiveUpButtonClicked() => Change(ChallengeState.Cancelled);

    /// <summary>Changes to the next state. The last one is followed by the first.</summary>
    public void GoToNextStateDbg() => Change(_currentStatus == ChallengeState.Cancelled ? ChallengeState.Pending : _currentStatus + 1);

    protected override void OnEnable()
    {
        if (_nextStateDbgButton != null)
            _nextStateDbgButton.SetActive(ChallengeTools.isInDebugMode);
        UpdateAll();
    }

    protected override void OnDestroy()
    {
        // With the challenge gone, late calls to UpdateAll, Change or ShowConfirmation return at
        // their first check.
        _challenge = null;
        _challengesMenu = null;
    }

    /// <summary>
    /// Runs the action only after the player confirms. If a change is under way, or there is no
    /// challenge or no dialog manager, neither the question nor the action happens.
    /// </summary>
    private void ShowConfirmation(string question, Action agreed)
    {
        if (_isUpdating || _challenge is not { } challenge)
            return;
        ConfirmDialogData? dialog = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            question,
            OnAnswered,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        if (dialog is null)
            return;
        dialog.AddReplacementString(DialogTextPart.Body, "%%opponentNickname%%", ChallengeTools.GetOpponentNickname(challenge));
        dialog.AddReplacementString(
            DialogTextPart.Body,
            "%%price%%",
            FormatHelper.FormatPrice(challenge.Currency, challenge.Amount, setFreeTextifEmpty: false)
        );

        // The menu destroys its rows when it rebuilds the list, which can happen while the
        // question is open. The answer is then ignored.
        void OnAnswered(MessageBoardButton answer)
        {
            if (this != null && answer.Result == DialogButtonResult.Confirm)
                agreed();
        }
    }

    private void Change(ChallengeState state)
    {
        if (_isUpdating || _challenge is not { } challenge)
            return;
        // Must be set first, because the response may arrive immediately.
        _isUpdating = true;
        ChallengeTools.UpdateChallenge(challenge, state, OnChallengeUpdated);
    }

    private void OnChallengeUpdated(bool success, QuorChallengeProfile? challenge)
    {
        // Cleared before the early return, so the player can try again after a failed request.
        _isUpdating = false;
        if (this == null || !success)
            return;
        // A returned profile replaces the current one only if it stands for the same challenge.
        // Otherwise the row keeps its own and just redraws.
        if (challenge is not null && _challenge?.IsSimilarTo(challenge) == true)
            _challenge = challenge;
        UpdateAll();
    }

    private void UpdateTurn(QuorChallengeProfile challenge)
    {
        _currentStatus = challenge.State;
        bool isOwnTurn = ChallengeTools.IsPlayerTurn(challenge);
        UpdateButtons(_currentStatus, ChallengeTools.IsChallengeSentByPlayer(challenge), isOwnTurn);
        // Both running states reach the last case, where the text depends on whose turn it is and
        // not on the state's name.
        LocalizedString status = _currentStatus switch
        {
            ChallengeState.Pending => _pendingLocString,
            ChallengeState.Finished => _finishedLocString,
            ChallengeState.Cancelled => _cancelledLocString,
            _ => isOwnTurn ? _yourTurnLocString : _opponentTurnLocString,
        };
        _status.Text = status.Text;
    }

    /// <summary>
    /// A pending challenge shows accept and refuse to its receiver, but give up to its sender. A
    /// running one shows give up to both. For a finished or cancelled one these three are hidden.
    /// </summary>
    private void UpdateButtons(ChallengeState state, bool isSent, bool isOwnTurn)
    {
        bool isRunning = state is ChallengeState.SenderTurn or ChallengeState.ReceiverTurn;
        _acceptButton.SetActive(state == ChallengeState.Pending && !isSent);
        _refuseButton.SetActive(state == ChallengeState.Pending && !isSent);
        _giveUpButton.SetActive(isRunning || (state == ChallengeState.Pending && isSent));
        // Depends on the turn alone, as decided by ChallengeTools.
        _raceButton.SetActive(isOwnTurn);
    }
}
