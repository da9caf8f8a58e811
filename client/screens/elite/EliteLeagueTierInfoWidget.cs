/*
 * Shows the player's elite tier between its neighbours, each with a number of cups.
 * InitializeTierInfo derives the tier from the cups, hides the three slots, and then fills and
 * shows those that apply. Tier 1 is the best, so the tier above has the lower number. ShowBelow
 * handles the step from the last elite tier to the normal leagues. Each slot is an
 * EliteLeagueTierInfo, which only writes the texts it's given.
 */
using System.Globalization;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>The player's tier, with the tiers above and below.</summary>
public sealed class EliteLeagueTierInfoWidget : Component
{
    // From top to bottom.
    [Authored]
    internal EliteLeagueTierInfo? _nextTier;

    [Authored]
    internal EliteLeagueTierInfo? _currentTier;

    [Authored]
    internal EliteLeagueTierInfo? _previousTier;

    [Authored]
    internal LocalizedString _nextTierTitle = new();

    [Authored]
    internal LocalizedString _currentTierTitle = new();

    [Authored]
    internal LocalizedString _previousTierTitle = new();

    // Contain "%%leagueTier%%".
    [Authored]
    internal LocalizedString _eliteLeagueTitle = new();

    [Authored]
    internal LocalizedString _standardLeagueTitle = new();

    public void HideAllTiers()
    {
        ReadOnlySpan<EliteLeagueTierInfo?> slots = [_nextTier, _currentTier, _previousTier];
        foreach (EliteLeagueTierInfo? slot in slots)
            if (slot != null)
                slot.Hide();
    }

    /// <summary>
    /// The tier is worked out from nbCups through the catalog and not read from the profile, so the
    /// number shown and the tier always belong together.
    /// </summary>
    public void InitializeTierInfo(int nbCups)
    {
        if (_nextTier == null || _currentTier == null || _previousTier == null)
        {
            Logger.LogWarning(nameof(EliteLeagueTierInfoWidget), "Tiers widgets are not referenced, Abort!");
            return;
        }
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is not { Description: { } leagues } catalog)
        {
            Logger.LogError(nameof(EliteLeagueTierInfoWidget), "Unable to get leagues catalog");
            return;
        }
        // Comes after the checks for slots and catalog, so those failures leave the display as it
        // was. A tier outside the range leaves all slots hidden.
        HideAllTiers();
        catalog.GetLeagueByCupsPoints(nbCups, out _, out int tier);
        // Valid tiers run from 1 to the count minus 1: with a count of 4, from 1 to 3. Index 0 is
        // rejected like an unknown tier.
        if (tier < 1 || tier >= leagues.GetEliteLeaguesCount())
        {
            Logger.LogError(nameof(EliteLeagueTierInfoWidget), $"Elite League {tier} does not exists in Catalog");
            return;
        }
        string own = $"<b>{_currentTierTitle.Text}</b>";
        // Tier 2 of 3 fills the slots with tiers 1, 2 and 3. Tier 1 moves up one slot: it takes
        // the upper one, tier 2 the middle one, and the lower one stays hidden.
        bool isFirst = tier == 1;
        // The best tier has none above it and is shown in the upper slot.
        (isFirst ? _nextTier : _currentTier).Initialize(own, _eliteLeagueTitle.Identifier, tier, nbCups);
        // The tier above shows its lower limit, the cups at which it begins.
        if (!isFirst && leagues.GetEliteLeague(tier - 1, clampEliteLeagueIndex: true) is { } above)
            _nextTier.Initialize(_nextTierTitle.Text, _eliteLeagueTitle.Identifier, tier - 1, above.MinCupsPoints);
        _nextTier.Show();
        ShowBelow(leagues, tier, isFirst ? _currentTier : _previousTier);
        _currentTier.Show();
    }

    /// <summary>Shows the tier below. Below the last elite tier comes a normal league.</summary>
    private void ShowBelow(KivoLeagueDescription leagues, int tier, EliteLeagueTierInfo slot)
    {
        // The same upper bound as in InitializeTierInfo: with a count of 4, tier 3 is the last and
        // league 1 comes below it.
        bool isLast = tier == leagues.GetEliteLeaguesCount() - 1;
        ILeagueElement? below = isLast
            ? leagues.GetLeague(1, clampLeagueIndex: true)
            : leagues.GetEliteLeague(tier + 1, clampEliteLeagueIndex: true);
        if (below is null)
        {
            Logger.LogWarning(
                nameof(EliteLeagueTierInfoWidget),
                $"Unable to initialize previous tier as {(isLast ? "league" : "elite league")} is null"
            );
            return;
        }
        // The lower neighbour shows its upper limit, in contrast to the tier above. The title
        // pattern and the number switch together, because a normal league is numbered separately
        // from the elite tiers.
        slot.Initialize(
            _previousTierTitle.Text,
            (isLast ? _standardLeagueTitle : _eliteLeagueTitle).Identifier,
            isLast ? 1 : tier + 1,
            below.MaxCupsPoints
        );
        slot.Show();
    }
}

/// <summary>Shows a tier with a number of cups: the player's cups, or the limit of a neighbouring tier.</summary>
public sealed class EliteLeagueTierInfo : Component
{
    [Authored]
    internal Label _titleText = null!;

    [Authored]
    internal Label _cupText = null!;

    [Authored]
    internal LocalizedRichText _tierText = null!;

    /// <param name="tierPattern">The key of a text with "%%leagueTier%%".</param>
    public void Initialize(string title, string tierPattern, int leagueTier, int cupValue)
    {
        _titleText.Text = title;
        // Takes the key of the pattern and not its translated text, so callers pass Identifier
        // here but Text for the title.
        _tierText.SetUniqueId(tierPattern);
        _tierText.AddReplacementString("%%leagueTier%%", leagueTier.ToString(CultureInfo.InvariantCulture));
        _cupText.Text = $"{TextIcon.CUPS_POINTS}{cupValue.ToString(CultureInfo.InvariantCulture)}";
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);
}
