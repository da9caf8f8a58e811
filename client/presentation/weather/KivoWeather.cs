/// <summary>Special appearances of a track.</summary>
public enum KivoWeather
{
    None = -1,
    HalloweenEvent = 0,
}
