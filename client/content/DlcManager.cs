using WhatsNew;
using Zorvik.DownloadableData;
using Zorvik.Savegame;
using MainMenu = Zorvik.Common.MainMenu.MainMenu;

namespace Zorvik.DLC;

/// <summary>Lists the extra content that the player owns on the current platform.</summary>
public interface IOwnedContents
{
    IReadOnlyList<string> List();

    /// <summary>Called when the list is no longer needed.</summary>
    void Release();
}

/// <summary>Announces each new content once, in the main menu.</summary>
public sealed class DlcManager : Singleton<DlcManager>
{
    public static readonly string ARRAY_KEY = "dlc_array";
    public static readonly string DLC_KEY = "dlc";

    private readonly IOwnedContents _platform = new DownloadedContents();
    private readonly List<string> _ownedDlcs = [];
    private readonly List<string> _claimedDlcs = [];
    private readonly List<string> _unclaimedDlcs = [];
    private readonly List<string> _dlcSaveQueue = [];
    private bool _isDisplayed;
    private bool _canDisplay;

    public bool IsDlcClaimed(string uniqueId) => _claimedDlcs.Contains(uniqueId);

    /// <summary>Returns the content that hasn't been announced yet. The list isn't a copy: announced content is removed from it.</summary>
    public List<string> GetUnclaimedDlcs() => _unclaimedDlcs;

    public void ClaimDlc(string uniqueId)
    {
        if (!_dlcSaveQueue.Contains(uniqueId))
            _dlcSaveQueue.Add(uniqueId);
    }

    /// <summary>Saves which content has been announced. If this fails, it is saved the next time.</summary>
    public void SaveClaimedDlcs()
    {
        var json = new JSONClass
        {
            [ARRAY_KEY] = new JSONArray(_claimedDlcs.Concat(_dlcSaveQueue).Select(static id => new JSONClass { [DLC_KEY] = id })),
        };
        if (Savegame.Savegame.SaveClaimedDlcs(json) != SaveResult.Success)
            return;
        _claimedDlcs.AddRange(_dlcSaveQueue);
        _unclaimedDlcs.RemoveAll(_dlcSaveQueue.Contains);
        _dlcSaveQueue.Clear();
    }

    protected override void OnWake()
    {
        base.OnWake();
        _ownedDlcs.AddRange(_platform.List());
        Load();
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnFrame()
    {
        if (!_canDisplay || _isDisplayed || _unclaimedDlcs.Count == 0)
            return;
        _isDisplayed = true;
        string next = _unclaimedDlcs[0];
        _unclaimedDlcs.RemoveAt(0);
        ClaimDlc(next);
        // Without a window for news, the content immediately counts as announced.
        if (WhatsNewManager.TryGetInstance is { } news)
            news.ForceDisplayNewContent(next);
        else
            OnMessageClosed();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        foreach (List<string> list in new[] { _ownedDlcs, _claimedDlcs, _unclaimedDlcs, _dlcSaveQueue })
            list.Clear();
        _platform.Release();
        base.OnDestroy();
    }

    private void Load()
    {
        LoadResult result = Savegame.Savegame.LoadClaimedDlcs(out JSONClass? json);
        if (result == LoadResult.Success)
            _claimedDlcs.AddRange(json?[ARRAY_KEY].AsArray.Select(static content => content?[DLC_KEY].AsText ?? "") ?? []);
        else if (result != LoadResult.NoFile)
            Logger.LogError(nameof(DlcManager), $"Error while loading the Claimed DLCs : {result}");
        _unclaimedDlcs.AddRange(_ownedDlcs.Except(_claimedDlcs));
    }

    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is not MainMenu)
            return;
        _canDisplay = true;
        _isDisplayed = false;
        if (WhatsNewManager.TryGetInstance is { } news)
            news.MessageClosedEvent += OnMessageClosed;
    }

    private void OnGameModeStopped(IGameMode gameMode)
    {
        if (gameMode is not MainMenu)
            return;
        _canDisplay = false;
        if (WhatsNewManager.TryGetInstance is { } news)
            news.MessageClosedEvent -= OnMessageClosed;
    }

    private void OnMessageClosed()
    {
        _isDisplayed = false;
        if (_unclaimedDlcs.Count > 0 || _dlcSaveQueue.Count == 0)
            return;
        SaveClaimedDlcs();
        if (WhatsNewManager.TryGetInstance is { } news)
            news.MessageClosedEvent -= OnMessageClosed;
    }

    /// <summary>The additional content on a desktop: the bundles downloaded from the servers.</summary>
    private sealed class DownloadedContents : IOwnedContents
    {
        public IReadOnlyList<string> List() =>
            DownloadableDataManager.Instance is { } data ? [.. data.ListDownloaded().Select(static tag => tag.Name)] : [];

        public void Release() { }
    }
}
