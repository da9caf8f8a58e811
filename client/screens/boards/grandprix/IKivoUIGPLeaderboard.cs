using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Shows a leaderboard of a grand prix or its season. The parent screen provides the leaderboard.</summary>
public abstract class IKivoUIGPLeaderboard : UILeaderboard
{
    /// <summary>Message that replaces the list if it is empty or the player isn't ranked.</summary>
    [Authored]
    internal LocalizedRichText? _emptyMessageText;

    [Authored]
    internal LocalizedString _noLeaderboardText = new();

    [Authored]
    internal LocalizedString _notRankedText = new();

    /// <summary>The board that is shown. Other screens may show the same board, so it is never deleted here.</summary>
    public ISeriesLeaderBoard? CurrentLeaderboard { get; private set; }

    /// <summary>The season or the grand prix.</summary>
    public ISeasonalContentDescription? ContentDescription { get; private set; }

    /// <summary>Whether the board is only shown if it contains the player.</summary>
    protected virtual bool NeedPLayer => false;
    protected virtual bool CanBeRanked => true;

    private protected int ContentUID => ContentDescription?.UniqueID ?? -1;

    /// <summary>Shows a board. Returns false if a message is shown instead.</summary>
    public virtual bool LoadLeaderboardFinished(ISeasonalContentDescription? contentDescription, ISeriesLeaderBoard? leaderboardGPEvent)
    {
        ResetLeaderboard();
        ContentDescription = contentDescription;
        CurrentLeaderboard = leaderboardGPEvent;
        bool isPlayerMissing = NeedPLayer && !CanBeRanked;
        bool isShown = !isPlayerMissing && leaderboardGPEvent is { Rows.Count: > 0 };
        if (isShown)
            _scrollRect.SceneObject.SetActive(true);
        OnLeaderboardReceived(isShown);
        if (!isShown)
            _scrollRect.SceneObject.SetActive(false);
        ShowMessage(
            isShown ? null
            : isPlayerMissing ? _notRankedText
            : _noLeaderboardText
        );
        return isShown;
    }

    protected override void LoadLeaderboard() => ShowMessage(null);

    protected override void AddLeaderboardToContainer() { }

    protected override object? GetLeaderboardFromContainer() => null;

    protected override bool IsLeaderboardEmpty() => false;

    protected override void InitializeItems()
    {
        IReadOnlyList<IKivoRankField> rows = CurrentLeaderboard?.Rows ?? [];
        for (int i = 0; i < rows.Count; i++)
            if (rows[i] is IKivoRankFieldGP row)
                InitializeLeaderboardItem(row, row.Rank, i);
    }

    /// <summary>Called for each row. Subclasses add the row to the list.</summary>
    /// <returns>Whether the row belongs to the local player.</returns>
    protected virtual bool InitializeLeaderboardItem(IKivoRankFieldGP rankField, int rank, int itemIndex) =>
        TrySetPlayerRow(rankField, itemIndex);

    /// <param name="forcedTier">A negative value uses the tier of the rank.</param>
    private protected void AddRow(IKivoRankFieldGP rankField, int rank, int itemIndex, int forcedTier) =>
        AddRow(
            new KivoUIGPLeaderboardInitParameters(
                itemIndex,
                NameRow(rank),
                _leaderboardItemTemplate.UiRect,
                rankField,
                rank,
                ContentUID,
                forcedTier
            )
        );

    /// <summary>Does nothing: this list has no player panel to close.</summary>
    protected override void OnDisable() { }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        CurrentLeaderboard = null;
        ContentDescription = null;
    }

    private protected static bool CanBeRankedOnEvent(int eventUID) =>
        GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(eventUID)?.CanBeRanked() == true;

    private void ShowMessage(LocalizedString? message)
    {
        if (_emptyMessageText == null)
            return;
        if (message is not null)
            _emptyMessageText.SetUniqueId(message.Identifier);
        _emptyMessageText.SceneObject.SetActive(message is not null);
    }
}

/// <summary>The content of a row.</summary>
public sealed class KivoUIGPLeaderboardInitParameters(
    int itemIndex,
    string name,
    UiRect? itemTemplate,
    IKivoRankFieldGP rankField,
    int rank = -1,
    int gpEventUID = -1,
    int tierForced = -1
) : ScrollRectItem.InitializationParameters(itemIndex, name, itemTemplate)
{
    public IKivoRankFieldGP RankField => rankField;
    public int Rank => rank;

    /// <summary>Id of the grand prix or the season.</summary>
    public int GPEventUID => gpEventUID;
    public int TierForced => tierForced;
}
