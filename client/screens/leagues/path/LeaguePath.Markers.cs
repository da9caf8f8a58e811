using System.Collections;
using System.Globalization;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

// The markers on the path.
public sealed partial class LeaguePath
{
    /// <summary>A marker whose rewards aren't shown yet, and its range on the path.</summary>
    private sealed record PendingMarker(int Start, int End, Action ShowRewards);

    private readonly List<LeagueStepMarker> _leagueStepMarkers = [];
    private readonly List<LeagueStepRewardMarker> _stepRewardMarkers = [];

    /// <summary>Markers whose rewards are shown later. Most markers aren't visible when the path opens.</summary>
    private readonly List<PendingMarker> _pendingMarkers = [];

    /// <summary>Language of the markers' texts.</summary>
    private string _language = "";

    internal IReadOnlyList<LeagueStepRewardMarker> StepRewardMarkers => _stepRewardMarkers;

    /// <summary>Makes a reward collectable again after a failed attempt.</summary>
    public void MakeCollectable(int rewardIndex) =>
        _stepRewardMarkers.Find(marker => marker.RewardIndex == rewardIndex)?.SetCollectable(true);

    /// <summary>Selects the next reward to collect, unless the player has selected something else.</summary>
    public void SelectNextReward(int rewardIndex)
    {
        if (Common.MainMenu.MainMenu.Current?.UIMainMenu is not { MenuContext: { } context } menu)
            return;
        // A popup about a new level may already be open above the menu.
        SceneObject? selected = context.IsLastContext() ? EventSystem.Current?.Selected : context.LastSelectable;
        if (selected == null || selected.GetComponentInParent<LeagueStepRewardMarker>()?.RewardIndex != rewardIndex)
            return;
        LeagueStepRewardMarker? next = _stepRewardMarkers.Find(marker => marker.RewardIndex > rewardIndex && IsWaiting(marker));
        menu.SetCurrentSelectable(FindSelectable(next ?? _stepRewardMarkers.FindLast(IsWaiting)));
    }

    /// <summary>Returns the control to select first with a keyboard or gamepad.</summary>
    internal SceneObject? FindFirstSelectable() =>
        _skipAnimButton is { SceneObject.ActiveSelf: true } skip ? skip.SceneObject : FindSelectable(_stepRewardMarkers.Find(IsWaiting));

    private static bool IsWaiting(LeagueStepRewardMarker marker) => marker is { Collectable: true, Consumed: false };

    private static SceneObject? FindSelectable(LeagueStepRewardMarker? waiting) =>
        waiting?.GetComponentInChildren<Selectable>()?.SceneObject ?? BackButton.TryGetInstance?._buttonUI;

    /// <summary>Updates the markers if the language has changed.</summary>
    internal void Translate()
    {
        if (_initialized && LanguageManager.TryGetInstance is { } languages && languages.SelectedLanguageCode != _language)
            UpdateLeagueMarkers();
    }

    /// <summary>Shows the rewards in the visible part immediately. The others follow frame by frame.</summary>
    internal void FillWindow()
    {
        while (FillNextAt(_scrollView.HorizontalNormalizedPosition)) { }
    }

    /// <summary>Shows the rewards of one marker that is visible when the path is scrolled to these cups. Returns false if none is left.</summary>
    internal bool FillNextAt(int cupPoints) => FillNextAt(CupPointsToNormalized(cupPoints));

    private bool FillNextAt(float position)
    {
        float window = _scrollView.Viewport.Size.X;
        float start = position * (_leagueProgressionContainer.Size.X - window) - _stepValuesRoot.OffsetMin.X;
        for (int i = 0; i < _pendingMarkers.Count; i++)
        {
            PendingMarker marker = _pendingMarkers[i];
            if (marker.End <= start - _imageSize || marker.Start >= start + window + _imageSize)
                continue;
            _pendingMarkers.RemoveAt(i);
            marker.ShowRewards();
            return true;
        }
        return false;
    }

    private void FillNext()
    {
        FillWindow();
        if (_pendingMarkers.Count == 0)
            return;
        _pendingMarkers[0].ShowRewards();
        _pendingMarkers.RemoveAt(0);
    }

    private void UpdateLeagueMarkers()
    {
        IEnumerator leagues = PlaceMarkers();
        while (leagues.MoveNext()) { }
    }

    private IEnumerator PlaceMarkers()
    {
        RemoveMarkers();
        _language = LanguageManager.TryGetInstance?.SelectedLanguageCode ?? "";
        int place = 0;
        foreach (LeaguePathSectionData section in Sections)
        {
            int x = _imageLeftSideSize + place * _imageSize;
            CreateLeagueRewardMarker(section, x);
            CreateLeagueNameStepMarker(ComputeLeagueName(section.Id, section.IsElite), x);
            CreateCupStepMarker(section.StartCupPoint, x);
            CreateLeagueIconStepMarker(section, x);
            for (int i = 0; i < section.StepRewards.Count; i++)
            {
                x = _imageLeftSideSize + (place + i + 1) * _imageSize;
                CreateCupStepMarker(section.StepRewards[i].CupCost, x);
                CreateStepRewardMarker(section.StepRewards[i], x);
            }
            place += section.StepCount;
            yield return null;
        }
    }

    private void RemoveMarkers()
    {
        foreach (Transform child in _stepValuesRoot.ToArray())
            EngineObject.Destroy(child.SceneObject);
        _leagueStepMarkers.Clear();
        _stepRewardMarkers.Clear();
        _pendingMarkers.Clear();
    }

    private void CreateLeagueRewardMarker(LeaguePathSectionData section, int x)
    {
        if (Create(_leagueRewardMarkerModel, $"LeagueRewardMarker_{section.StartCupPoint}") is not { } marker)
            return;
        marker.SetCupsAndPosition(section.StartCupPoint, x);
        int width = section.StepCount * _imageSize;
        marker.SetWidth(width);
        _pendingMarkers.Add(
            new PendingMarker(x, x + width, () => marker.SetRewards(section.Id, section.IsElite, section.Rewards, _assetLoader))
        );
        if (section.StartCupPoint == 0)
            marker.SetConsumedState(true);
        _leagueStepMarkers.Add(marker);
    }

    private void CreateLeagueNameStepMarker(string name, int x)
    {
        if (Create(_leagueNameMarkerModel, $"LeagueNameMarker_{name}") is not { } marker)
            return;
        marker.SetPosition(x);
        marker.SetLeagueName(name);
    }

    private void CreateCupStepMarker(int cups, int x)
    {
        if (Create(_valueStepMarkerModel, $"StepMarker_{cups}") is not { } marker)
            return;
        marker.SetPosition(x);
        marker.SetValueText(Write(cups));
    }

    private void CreateLeagueIconStepMarker(LeaguePathSectionData section, int x)
    {
        if (Create(_leagueIconMarkerModel, $"LeagueMarker_{section.Id}") is not { } marker)
            return;
        marker.SetCupsAndPosition(section.StartCupPoint, x);
        marker.SetLeagueId(ComputeLeagueTextIcon(section.Id, section.IsElite));
        _leagueStepMarkers.Add(marker);
    }

    private void CreateStepRewardMarker(LeagueStepRewardData reward, int x)
    {
        if (Create(_stepRewardMarkerModel, $"StepRewardMarker_{reward.CupCost}") is not { } marker)
            return;
        marker.SetCupsAndPosition(reward.CupCost, x);
        marker.AssignRewards(reward, _consumeRewardAction);
        _pendingMarkers.Add(new PendingMarker(x, x, () => marker.SetRewards(reward, _consumeRewardAction, _assetLoader)));
        _leagueStepMarkers.Add(marker);
        _stepRewardMarkers.Add(marker);
    }

    private T? Create<T>(T? model, string name)
        where T : LeagueStepMarker
    {
        if (_stepValuesRoot == null || model == null)
        {
            Logger.LogWarning(
                nameof(LeaguePath),
                _stepValuesRoot == null ? "Parent transform not set, Abort!" : "Marker Model not set, Abort!"
            );
            return null;
        }
        T marker = EngineObject.Clone(model, _stepValuesRoot);
        marker.Name = name;
        marker.SceneObject.SetActive(true);
        return marker;
    }

    private string ComputeLeagueName(int leagueId, bool isElite) =>
        (isElite ? _eliteLeagueNameTemplate : _standardLeagueNameTemplate)
            .Text.Replace("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT)
            .Replace("%%leagueTier%%", Write(leagueId));

    private static string ComputeLeagueTextIcon(int leagueId, bool isElite) =>
        isElite ? KivoEliteLeaguesTools.GetEliteIcon(leagueId, isTinted: true) : Write(leagueId);

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
