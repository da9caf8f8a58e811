/// <summary>The game's currencies.</summary>
public enum Consumable : byte
{
    ResourcePoint = 0,
    KivoTicket = 1,
    XP = 2,
    CupPoint = 3,
    Count = 4,
}
