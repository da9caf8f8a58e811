namespace Zorvik.Common;

/// <summary>Shared constants. In their names, Rps means radians per second.</summary>
public static class Constants
{
    /// <summary>The smallest positive float.</summary>
    public const float Epsilon = float.Epsilon;

    public const float Pi = 3.1415927f;
    public const float _2Pi = 6.2831855f;
    public const float Pi_2 = 1.5707964f;
    public const float Pi_4 = 0.7853982f;
    public const float RadToDeg = 57.29578f;
    public const float DegToRad = 0.017453292f;
    public const float GoldenRatio = 1.618034f;
    public const float _1_GoldenRatio = 0.618034f;

    public const float RpsToRpm = 9.549296f;
    public const float RpmToRps = 0.10471976f;
    public const float MpsToKmph = 3.6f;
    public const float MpsToMph = 2.23694f;
    public const float KmphToMps = 0.2777778f;
    public const float MphToKmph = 1.609344f;
    public const float KmphToMph = 0.6213712f;
    public const float Us60MphInKmph = MphToKmph * 60f;
    public const float WattToHp = 0.0013410221f;
    public const float HpTowatt = 745.6999f;

    /// <summary>The density of air in kg per cubic metre.</summary>
    public const float AirDensity = 1.184f;

    /// <summary>In m/s².</summary>
    public const float G = 9.80665f;
    public const float InvG = 0.10197f;

    /// <summary>In m/s.</summary>
    public const float SoundVelocity = 340.29f;

    public const float InchToCm = 2.54f;
    public const float CmToInch = 0.39370078f;
    public const float MeterToYard = 1.09361f;
    public const float YardToMeter = 0.9144f;
    public const float MeterToFeet = 3.28084f;
    public const float FeetToMeter = 0.3048f;
    public const float MileToMeter = 1609.344f;

    // Less precise than the speed factors above. Displayed distances use KmToMile.
    public const float MileToKm = 1.60934f;
    public const float KmToMile = 0.621371f;

    /// <summary>A quarter mile in metres.</summary>
    public const float Mile_4 = 402.336f;
}
