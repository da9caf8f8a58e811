/*
 * Sorts decks into categories by weighing their stats. InitDeckCategoriesData fills two parallel
 * lists, categories and icons, once the catalog is there; until then ComputeProfileDeckCategories
 * does nothing. Index 0 is the balanced category in both lists, and the indices stored in profiles
 * refer to the same order.
 */
using Zorvik.Common;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// Deck categories, which describe the strengths of a deck.
public static partial class RnDHelpers
{
    private const string Balanced = "Balanced";

    private static readonly List<DeckCategory> _deckCategories = [];
    private static readonly List<Sprite?> _deckCategoryIndexToSprite = [];
    private static float _severityFactor = 0.2f;

    static RnDHelpers() =>
        GameLoop.Ended += static () =>
        {
            // Emptying the list also lets InitDeckCategoriesData fill it again, as that method
            // skips a filled one.
            _deckCategories.Clear();
            _deckCategoryIndexToSprite.Clear();
        };

    /// <summary>The categories of decks. The first one is for balanced decks.</summary>
    public static IReadOnlyList<DeckCategory> DeckCategories => _deckCategories;

    /// <summary>The categories' icons, which are loaded one by one.</summary>
    public static IReadOnlyList<Sprite?> DeckCategoryIndexToSprite => _deckCategoryIndexToSprite;

    public static void AddDeckCategorySprite(int index, Sprite sprite) => _deckCategoryIndexToSprite[index] = sprite;

    /// <summary>Initialises the categories. Does nothing until the catalog is available.</summary>
    public static void InitDeckCategoriesData()
    {
        if (_deckCategories.Count > 0 || Catalog?.Description?.GeneralSettings is not { } settings)
            return;
        _severityFactor = settings.CategoryIndicatorComparisonSeverity;
        _deckCategories.AddRange([
            new DeckCategory(Balanced) { CategoryIcon = settings.BalancedCategorySpritePath },
            .. settings.DeckCategories,
        ]);
        // Adds an empty place for each category before loading starts, because the callbacks
        // assign by index and may finish in any order.
        _deckCategoryIndexToSprite.AddRange(new Sprite?[_deckCategories.Count]);
        for (int i = 0; i < _deckCategories.Count; i++)
        {
            // The callback needs its own copy: the loop shares one i, which would have moved on by
            // the time a sprite arrives.
            int index = i;
            if (_deckCategories[i].CategoryIcon.Length > 0 && ResourceManager.HasInstance)
            {
                SpriteLoaderHelper.LoadAsyncSprite(
                    _deckCategories[i].CategoryIcon,
                    sprite => AddDeckCategorySprite(index, sprite),
                    PriorityLoad.Instant
                );
            }
        }
    }

    /// <summary>Returns the category that fits the stats best. 0 is for balanced stats.</summary>
    public static int ComputeDeckCategoryIndex(RuntimePerformanceStats stats)
    {
        int result = 0;
        float best = 0f;
        // Starts at 1 because the balanced category isn't scored; it wins when no other stands
        // out.
        for (int i = 1; i < _deckCategories.Count; i++)
        {
            float score = 0f;
            for (int stat = 0; stat < DeckCategory.STAT_COUNT; stat++)
                score += stats[(RnDPerformanceStat)stat] * _deckCategories[i].StatsWeight[stat];
            // The first positive score is taken without a comparison. After that, scores that are
            // close make the result balanced. With a factor of 0.2 and a best of 10, a 9 is close
            // (8 <= 9) and gives 0, a 5 changes nothing, and a 13 wins (10.4 > 10). A close score
            // doesn't replace best, so later categories are still compared with 10.
            if (best == 0f && score > 0f)
            {
                result = i;
                best = score;
            }
            else if (Math.Max(score, best) * (1f - _severityFactor) <= Math.Min(score, best))
                result = 0;
            else if (score > best)
            {
                result = i;
                best = score;
            }
        }
        return result;
    }

    public static void ComputeProfileDeckCategories(RnDProfile profile)
    {
        if (_deckCategories.Count == 0)
            return;
        // Covers no more decks than the profile has, nor any beyond MAX_DECK_INDEX.
        for (int i = 0; i < Math.Min(MAX_DECK_INDEX + 1, profile.Decks.Count); i++)
        {
            profile.SetDeckCategory(
                i,
                ComputeDeckCategoryIndex(profile.ComputeTotalPerformanceStats(i) + profile.ComputeLegendariesPerformanceStats(i))
            );
        }
    }
}
