using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>The positions and times of all drivers in the race that has just ended.</summary>
public sealed class KivoUISingleModeLeaderboard : UILeaderboard
{
    [Authored]
    internal LocalizedRichText _didNotFinish = null!;

    /// <summary>Shows the rows one after the other.</summary>
    [Authored]
    internal ChildObjectsEnabler? _appearance;

    /// <summary>Scrolls from the winner to the player if not all rows fit.</summary>
    [Authored]
    internal ScrollRectTranslator? _scroller;

    private List<KivoRankFieldRace> _rankFields = [];

    public LocalizedString DidNotFinishedString => _didNotFinish.String;

    /// <summary>Name of the winner. Empty if there is no result.</summary>
    public string WinnerName => _rankFields is [var first, ..] ? first.Nickname : "";

    protected override void LoadLeaderboard()
    {
        var race = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        _rankFields = race is null ? [] : KivoLeaderBoardRace.Build(race);
        OnLeaderboardReceived(race is not null);
    }

    protected override void AddLeaderboardToContainer() { }

    protected override object? GetLeaderboardFromContainer() => null;

    protected override bool IsLeaderboardEmpty() => false;

    protected override void InitializeItems()
    {
        for (int i = 0; i < _rankFields.Count; i++)
            InitializeLeaderboardItem(_rankFields[i], _rankFields[i].HasRank ? i + 1 : -1, i);
    }

    protected override void OnLeaderboardReceived(bool isSuccess)
    {
        base.OnLeaderboardReceived(isSuccess);
        if (_rankFields.Count == 0)
            return;
        if (_scroller != null && _scrollRect.Content!.Size.Y > _scrollRect.Viewport.Size.Y)
        {
            if (PlayerIndex >= 0)
                _scroller.TranslateBy(GetScrollDistance());
        }
        else if (_appearance != null)
        {
            _appearance._selectedObjects = [.. _scrollRect.ContentList.Select(static row => row.SceneObject)];
            _appearance.StartEnablingChildren();
        }
    }

    /// <summary>Does nothing: this list has no player panel to close.</summary>
    protected override void OnDisable() { }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _rankFields = [];
    }

    private bool InitializeLeaderboardItem(KivoRankFieldRace rankField, int rank, int itemIndex)
    {
        AddRow(
            new KivoSingleModeLeaderboardInitParameters(
                itemIndex,
                NameRow(rank),
                _leaderboardItemTemplate.UiRect,
                rankField,
                rank,
                DidNotFinishedString
            )
        );
        return TrySetPlayerRow(rankField, itemIndex);
    }

    /// <summary>Returns the scroll distance that shows the player in the middle.</summary>
    private float GetScrollDistance()
    {
        float row = _leaderboardItemTemplate.UiRect.SizeDelta.Y;
        float shown = _scrollRect.Viewport.Size.Y;
        int first = Math.Clamp(PlayerIndex - (int)(shown / row) / 2, 0, _rankFields.Count - 1);
        return MathF.Min(first * row, _scrollRect.Content!.Size.Y - shown);
    }
}

/// <summary>The content of a row.</summary>
public sealed class KivoSingleModeLeaderboardInitParameters(
    int itemIndex,
    string name,
    UiRect? itemTemplate,
    KivoRankFieldRace rankField,
    int rank,
    LocalizedString didNotFinishString
) : ScrollRectItem.InitializationParameters(itemIndex, name, itemTemplate)
{
    public KivoRankFieldRace RankField => rankField;
    public int Rank => rank;
    public LocalizedString DidNotFinishString => didNotFinishString;
}
