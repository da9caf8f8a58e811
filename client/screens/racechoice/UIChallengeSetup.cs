using MessageBoard;
using Network;
using Social;
using Zorvik.Common.Player;
using static QuorChallengeProfile;

namespace Zorvik.UI;

/// <summary>Challenges another player to a race, with a number of rounds and a stake.</summary>
public sealed class UIChallengeSetup : Component
{
    public const int MIN_ROUNDS = 1;
    public const int MAX_ROUNDS = 3;
    public const int MIN_BET = 0;

    [Authored]
    internal int _betIncrement = 100;

    [Authored]
    internal Label? _textBet;

    [Authored]
    internal Label? _textRounds;

    [Authored]
    internal Button _buttonIncreaseRounds = null!;

    [Authored]
    internal Button _buttonDecreaseRounds = null!;

    [Authored]
    internal Button _buttonIncreaseBet = null!;

    [Authored]
    internal Button _buttonDecreaseBet = null!;

    [Authored]
    internal BetLimit[] _betLimits = [];

    private int _bet;
    private int _roundCount = 1;
    private int _maxBet = 16000;
    private string _opponentLogin = "";
    private string _opponentName = "";
    private global::Map.MapInfo? _mapInfo;
    private QuorPlayerProfile? _player;
    private SocialType _socialType;

    private static IPlayerProfile? Driver => GameManager.TryGetInstance?.PlayerProfile;

    public void RequestChallenge(string opponentLogin, string opponentName, global::Map.MapInfo mapInfo, SocialType type)
    {
        _opponentLogin = opponentLogin;
        _opponentName = opponentName;
        _mapInfo = mapInfo;
        _socialType = type;
        Init();
    }

    // Bound to the buttons.

    public void IncreaseRounds() => SetRounds(_roundCount + 1);

    public void DecreaseRounds() => SetRounds(_roundCount - 1);

    public void IncreaseBet() => SetBet(_bet + _betIncrement);

    public void DecreaseBet() => SetBet(_bet - _betIncrement);

    /// <summary>Sends the challenge if the player can afford the stake.</summary>
    public void CreateChallenge()
    {
        if (
            _player is not { } player
            || Driver is not { } driver
            || _mapInfo is not { UsedRace: { } race } place
            || global::Map.Map.Current is not { } map
        )
            return;
        if (driver.WalletProfile.ResourcePoints < _bet)
        {
            ShowDialog("CHALLENGE_NOTENOUGHMONEY");
            return;
        }
        ChallengeTools.PushChallenge(
            new QuorChallengeProfile(
                player.AuthLogin,
                NicknameManager.Instance.RetrieveOwnName(),
                _opponentLogin,
                _opponentName,
                _socialType,
                [race.UniqueID],
                _roundCount,
                _bet
            ),
            OnChallengeProfileCreated
        );
        // Close the player's panel, the race and its championship.
        for (int i = 0; i < 3; i++)
            map.CloseCurrentMenu();
        if (map.CameraFreeRoam is { } camera)
            map.MoveCameraToMapInfo(camera, place);
    }

    /// <summary>
    /// Returns the maximum stake for a player's level. Each limit applies to players below its level. The last limit also applies to all others.
    /// </summary>
    internal static int GetMaxBet(BetLimit[] limits, int level, int otherwise)
    {
        BetLimit[] sorted = [.. limits.OrderBy(static limit => limit._level)];
        return (Array.Find(sorted, limit => limit._level > level) ?? sorted.LastOrDefault())?._maxBet ?? otherwise;
    }

    protected override void OnEnable() => Init();

    private void Init()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            _player = player;
        else
            Logger.LogError(nameof(UIChallengeSetup), "Player profile cast failed");
        if (_player is not null)
            _maxBet = GetMaxBet(_betLimits, (int)QuorPlayerHelper.GetCurrentLevel(), _maxBet);
        SetBet(MIN_BET);
        SetRounds(MIN_ROUNDS);
    }

    private void SetRounds(int rounds)
    {
        _roundCount = Math.Clamp(rounds, MIN_ROUNDS, MAX_ROUNDS);
        if (_textRounds is { } text)
            text.Text = $"{MonospaceHelper.Begin(text)}{_roundCount}{MonospaceHelper.End()}";
        _buttonIncreaseRounds.Interactable = _roundCount < MAX_ROUNDS;
        _buttonDecreaseRounds.Interactable = _roundCount > MIN_ROUNDS;
    }

    private void SetBet(int bet)
    {
        _bet = Math.Clamp(bet, MIN_BET, _maxBet);
        if (_textBet is { } text)
            text.Text = $"{MonospaceHelper.Begin(text)}{_bet:00000}{MonospaceHelper.End()}";
        _buttonIncreaseBet.Interactable = _bet < _maxBet;
        _buttonDecreaseBet.Interactable = _bet > MIN_BET;
    }

    /// <summary>Informs the player that the challenge has been sent. Failures have been reported already.</summary>
    private void OnChallengeProfileCreated(CreationStatus status, QuorChallengeProfile challenge)
    {
        if (status != CreationStatus.Success)
            return;
        ShowDialog("CHALLENGE_SENTSUCCESS")?.AddReplacementString(DialogTextPart.Body, "%%opponentNickname%%", _opponentName);
        if (this != null)
            SceneObject.SetActive(false);
    }

    private static ConfirmDialogData? ShowDialog(string dialog) =>
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            dialog,
            callback: null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );

    /// <summary>The maximum stake for players below a level.</summary>
    [Storable]
    public sealed class BetLimit
    {
        [Authored]
        internal int _level;

        [Authored]
        internal int _maxBet;
    }
}
