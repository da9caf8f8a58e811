namespace Zorvik.Benchmarks;

/// <summary>Buys a livery every other evening, or a sticker if there is no livery to buy.</summary>
internal sealed class PaintHabit : ICareerHabit
{
    private DateTime _day;
    private int _evenings;

    public void AfterRace(CareerPlayer player)
    {
        if (_day == player.Now.UtcDateTime.Date || player.Played.TotalMinutes < 60)
            return;
        _day = player.Now.UtcDateTime.Date;
        if (_evenings++ % 2 == 0 && !player.BuyNext("Livery", "a livery"))
            player.BuyNext("KivoSticker", "a sticker");
    }
}
