namespace Zorvik.Benchmarks;

/// <summary>Has something new painted on his car every other evening.</summary>
internal sealed class PaintHabit : ICareerHabit
{
    private DateTime _day;
    private int _evenings;

    public void AfterRace(CareerPlayer player)
    {
        if (_day == player.Now.UtcDateTime.Date || player.Played.TotalMinutes < 60) return;
        _day = player.Now.UtcDateTime.Date;
        if (_evenings++ % 2 == 0 && !player.BuyNext("Livery", "a livery")) player.BuyNext("KivoSticker", "a sticker");
    }
}
