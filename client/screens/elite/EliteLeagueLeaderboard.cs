using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A leaderboard of the elite league. The popup that contains it loads the data.</summary>
public sealed class EliteLeagueLeaderboard : UILeaderboard
{
    /// <summary>Shown instead of the list if it's empty or couldn't be loaded.</summary>
    [Authored]
    internal LocalizedRichText? _noLeaderboardText;

    [Authored]
    internal LocalizedString _noLeaderboardId = new();

    [Authored]
    internal LocalizedString _failedId = new();

    public KivoLeaderboardElite? CurrentLeaderboard { get; private set; }

    /// <summary>Shows a board. Returns false if a message is shown instead.</summary>
    public bool LoadLeaderboardFinished(KivoLeaderboardElite? leaderboard)
    {
        CurrentLeaderboard = leaderboard;
        bool isShown = leaderboard is { RankFields.Count: > 0 };
        Finish(isShown, isShown ? null : _noLeaderboardId);
        return isShown;
    }

    public void ShowFailure()
    {
        CurrentLeaderboard = null;
        Finish(isShown: false, _failedId);
    }

    public void ScrollToMid() => GoToMid(useTween: true);

    protected override void LoadLeaderboard() => ShowMessage(null);

    protected override void AddLeaderboardToContainer() { }

    protected override object? GetLeaderboardFromContainer() => null;

    protected override bool IsLeaderboardEmpty() => false;

    protected override void InitializeItems()
    {
        IReadOnlyList<EliteLeaderboardRankField> rows = CurrentLeaderboard?.Rows ?? [];
        for (int i = 0; i < rows.Count; i++)
        {
            AddRow(
                new EliteLeaderboardInitParameters(
                    i,
                    NameRow(rows[i].Rank),
                    _leaderboardItemTemplate.UiRect,
                    OnItemClicked,
                    rows[i],
                    rows[i].Rank
                )
            );
            TrySetPlayerRow(rows[i], i);
        }
    }

    protected override void OnDisable() { }

    protected override void OnDestroy()
    {
        _noLeaderboardText = null;
        CurrentLeaderboard = null;
        base.OnDestroy();
    }

    private void Finish(bool isShown, LocalizedString? message)
    {
        _scrollRect.SceneObject.SetActive(isShown);
        OnLeaderboardReceived(isShown);
        ShowMessage(message);
    }

    private void ShowMessage(LocalizedString? message)
    {
        if (_noLeaderboardText == null)
        {
            Logger.LogWarning(nameof(EliteLeagueLeaderboard), "NoLeaderboardText reference missing");
            return;
        }
        if (message is not null)
            _noLeaderboardText.SetUniqueId(message.Identifier);
        _noLeaderboardText.SceneObject.SetActive(message is not null);
    }
}

/// <summary>The content of a row.</summary>
public sealed class EliteLeaderboardInitParameters(
    int itemIndex,
    string name,
    UiRect? itemTemplate,
    Action<ScrollRectItem>? itemClickedEvent,
    EliteLeaderboardRankField rankField,
    int rank = -1,
    int eliteUID = -1,
    int tierForced = -1
) : ScrollRectItem.InitializationParameters(itemIndex, name, itemTemplate, itemClickedEvent)
{
    public EliteLeaderboardRankField RankField => rankField;
    public int Rank => rank;
    public int EliteUID => eliteUID;
    public int TierForced => tierForced;
}
