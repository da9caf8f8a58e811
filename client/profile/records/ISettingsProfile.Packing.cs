namespace Zorvik.Common.Player;

// Packs ten small values into one 32-bit word. Their positions are seven bits apart and wrap around. This is unusual, but stored words have this
// format.
public abstract partial class ISettingsProfile
{
    /// <summary>The packed values. Value n starts at bit 7 * n % 32 of the word.</summary>
    public enum Mask
    {
        BrakingAssistance = 0,
        SteeringAssistance = 1,
        AntiSkiddingAssistance = 2,
        RacingLine = 3,
        ControllerMode = 4,
        GhostNames = 5,
        CameraType = 6,
        AccelerometerSensitivity = 7,
        AssistancesMode = 8,

        /// <summary>A single bit.</summary>
        Use3DTouch = 9,
        MAX_ENUMS = 10,
    }

    public const int ENCODING_MASK_WIDTH = 3;
    private const float StepsPerLevel = 4f;

    /// <summary>The largest value, and also the distance in bits to the next position.</summary>
    public static int MaxEncodedValue => (1 << ENCODING_MASK_WIDTH) - 1;

    public static int AssistanceToInt(float assistance) => (int)(assistance * StepsPerLevel);

    public static float AssistanceFromInt(int level) => level / StepsPerLevel;

    /// <summary>Writes a value into the word. A value that doesn't fit is skipped, because it would change the other values.</summary>
    public static void Encode(ref int container, Mask mask, int value)
    {
        if (value >= 0 && value <= MaxEncodedValue)
            container |= value << GetBitOffset(mask);
    }

    public static int Decode(int container, Mask mask) => (container >> GetBitOffset(mask)) & MaxEncodedValue;

    private static int GetBitOffset(Mask mask) => (int)mask * MaxEncodedValue % 32;
}
