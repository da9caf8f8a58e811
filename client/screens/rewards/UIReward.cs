/*
 * Holds the amounts, the card pack and the item IDs of one reward, as built by UIRewardHelper,
 * until Delete releases what it refers to.
 */
namespace Zorvik.Kivo.UI;

/// <summary>The data of a reward that screens show.</summary>
public class UIReward(
    int resourcePoints,
    int kivoCredits,
    UICardPackReward? cardPack,
    List<string>? liveryIDs,
    List<string>? stickersIDs,
    List<string>? helmetIDs,
    List<string>? carIDs,
    List<string>? physicalRewardIDs
)
{
    /// <summary>
    /// The two amounts have no setter, so they stay readable after Delete, unlike the pack and the
    /// lists.
    /// </summary>
    public int ResourcePoints { get; } = resourcePoints;
    public int KivoCredits { get; } = kivoCredits;
    public UICardPackReward? CardPack { get; private set; } = cardPack;
    public List<string>? LiveryUIDs { get; private set; } = liveryIDs;
    public List<string>? StickersUIDs { get; private set; } = stickersIDs;
    public List<string>? HelmetIDs { get; private set; } = helmetIDs;
    public List<string>? CarIDs { get; private set; } = carIDs;
    public List<string>? PhysicalRewardIDs { get; private set; } = physicalRewardIDs;

    /// <summary>Clears the lists. Called when the reward's screen is destroyed.</summary>
    public virtual void Delete()
    {
        // Only the references are dropped. The lists themselves aren't emptied, so other holders
        // of the same lists still see their items.
        CardPack = null;
        PhysicalRewardIDs = null;
        CarIDs = null;
        HelmetIDs = null;
        StickersUIDs = null;
        LiveryUIDs = null;
    }
}
