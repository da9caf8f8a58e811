using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Assets.Cars.Paint;

/// <summary>The requirements for a livery or a sticker.</summary>
/// <param name="League">The league that players must have reached. Lower numbers are better leagues.</param>
internal readonly record struct Unlock(UnlockingType Type, int League = 9, int Tickets = 0, int Points = 0)
{
    public static readonly Unlock Free = new(UnlockingType.AlwaysUnlocked);
    public static readonly Unlock Reward = new(UnlockingType.RewardOrBundle);

    public bool IsFree => Type == UnlockingType.AlwaysUnlocked;

    /// <summary>The league in which the item is unlocked automatically, or null if there is none.</summary>
    public int? GivingLeague => Type == UnlockingType.HighestLeague ? League : null;

    public static Unlock In(int league) => new(UnlockingType.HighestLeague, league);

    public static Unlock For(int tickets, int league = 9) => new(UnlockingType.Tickets, league, Tickets: tickets);

    public static Unlock ForPoints(int points, int league = 9) => new(UnlockingType.Tickets, league, Points: points);

    /// <summary>The price, or null if the item can't be bought.</summary>
    public (Consumable Currency, int Amount)? Price =>
        Tickets > 0 ? (Consumable.KivoTicket, Tickets)
        : Points > 0 ? (Consumable.ResourcePoint, Points)
        : null;

    public void Write(KivoCustomizationTextureDescription item)
    {
        item._unlockingType = Type;
        item._highestLeagueToUnlock = League;
    }
}
