namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The path through all leagues, from the lowest league to the tiers of the elite league.</summary>
public sealed class LeaguePathData(int maxCupPoints, int nbLeaguesToDisplay) : IDeletable
{
    public LeaguePathData()
        : this(maxCupPoints: 9999, nbLeaguesToDisplay: 0) { }

    /// <summary>End of the path.</summary>
    public int MaxCupPoints { get; set; } = maxCupPoints;
    public List<LeaguePathSectionData> LeagueSections { get; set; } = new(Math.Max(nbLeaguesToDisplay, 0));

    public void Delete()
    {
        foreach (LeaguePathSectionData section in LeagueSections)
            section.Delete();
        LeagueSections = [];
    }
}

/// <summary>One league, or one tier of the elite league.</summary>
public sealed class LeaguePathSectionData(int id, bool isElite, int leagueStartCupPoints, int leagueEndCupPoints) : IDeletable
{
    /// <summary>Index in the catalog's list of leagues or elite tiers.</summary>
    public int Id => id;
    public bool IsElite => isElite;
    public int StartCupPoint => leagueStartCupPoints;
    public int EndCupPoint => leagueEndCupPoints;
    public LeagueRewardData Rewards { get; private set; } = new();

    /// <summary>The rewards that players can collect between the start and the end of this section, sorted by the required cups.</summary>
    public List<LeagueStepRewardData> StepRewards { get; private set; } = [];

    /// <summary>Number of steps: one for the start and one for each reward.</summary>
    public int StepCount => StepRewards.Count + 1;

    public void AddStep(LeagueStepRewardData? stepData)
    {
        if (stepData is null)
            Logger.LogWarning(nameof(LeaguePathSectionData), "Can't add a null step data, Abort!");
        else
            StepRewards.Add(stepData);
    }

    public void Delete()
    {
        Rewards.Delete();
        foreach (LeagueStepRewardData step in StepRewards)
            step.Delete();
        Rewards = new LeagueRewardData();
        StepRewards = [];
    }
}

/// <summary>The rewards that a league unlocks as soon as it's reached.</summary>
public sealed class LeagueRewardData : IDeletable
{
    public List<int> UnlockableTrackUIDs { get; } = [];

    /// <summary>Paths of the part icons.</summary>
    public List<string> UnlockablePartsPaths { get; } = [];
    public List<SimpleRewardData> SimpleRewards { get; } = [];

    public bool IsTrackRewardDefined => UnlockableTrackUIDs.Count > 0;
    public bool IsSimpleRewardDefined => SimpleRewards.Count > 0;
    public bool IsPartsRewardDefined => UnlockablePartsPaths.Count > 0;

    public void AddUnlockableTrack(int trackUID) => UnlockableTrackUIDs.Add(trackUID);

    public void AddUnlockableTracks(IEnumerable<int> trackUIDs) => UnlockableTrackUIDs.AddRange(trackUIDs);

    public void AddUnlockablePart(string partPath) => UnlockablePartsPaths.Add(partPath);

    public void AddUnlockableParts(IEnumerable<string> partPaths) => UnlockablePartsPaths.AddRange(partPaths);

    public void AddSimpleReward(string title, string text, string imagePath, int moreInfoPopupId) =>
        SimpleRewards.Add(new SimpleRewardData(title, text, imagePath, moreInfoPopupId));

    public void Delete()
    {
        UnlockableTrackUIDs.Clear();
        UnlockablePartsPaths.Clear();
        SimpleRewards.Clear();
    }
}

/// <summary>A reward with a text and a picture.</summary>
/// <param name="Title">Key of the localized title.</param>
/// <param name="Text">Key of the localized text.</param>
/// <param name="MoreInfoPopupId">The <see cref="PopupType"/> with more information, or -1.</param>
public sealed record SimpleRewardData(string Title = "", string Text = "", string ImagePath = "", int MoreInfoPopupId = -1);
