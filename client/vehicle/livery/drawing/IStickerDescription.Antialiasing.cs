/*
 * Stores the edge smoothing settings of a livery, converts them to and from text and passes the
 * thresholds and sharpness to a material. `IStickerDescription` owns one instance, writes it
 * before the operations and replaces it when the livery is cleared.
 */
using System.Runtime.CompilerServices;
using Zorvik.Serialization;

namespace Zorvik.Rendering.Sticker;

public abstract partial class IStickerDescription
{
    /// <summary>Settings for smoothing the edges of a livery.</summary>
    public sealed class AntialiasingSettings : IStickerSerializable
    {
        private const char SerializationSeparator = '&';

        /// <summary>The maximum number of passes. Limits the time, because liveries also come from other players.</summary>
        private const int MaxPasses = 4;

        public bool Enabled = true;
        public float Thresold = 0.063f;
        public float ThresoldMin = 0.0312f;
        public float Sharpness = 6f;

        /// <summary>
        /// Holds the number as it was set; the limit is applied by the getter. Setting 9 stores 9,
        /// but `PassCount` returns 4 and `Serialize` writes 4. A negative number is read as 0.
        /// </summary>
        [DtdSerializeField]
        private int _passCount = 1;

        public int PassCount
        {
            get => Math.Clamp(_passCount, 0, MaxPasses);
            set => _passCount = value;
        }

        /// <summary>
        /// A shallow copy is enough because all fields are value types. A field with a reference
        /// type would be shared with the copy.
        /// </summary>
        public AntialiasingSettings Clone() => (AntialiasingSettings)MemberwiseClone();

        /// <summary>
        /// `Enabled` and `PassCount` aren't passed to the material, so the code that runs the
        /// passes has to read them itself.
        /// </summary>
        public void BindSettings(Material material)
        {
            material.SetFloat("_EdgeThreshold", Thresold);
            material.SetFloat("_EdgeThresholdMin", ThresoldMin);
            material.SetFloat("_EdgeSharpness", Sharpness);
        }

        public string Serialize() =>
            StickerText.Join(
                SerializationSeparator,
                $"{Enabled}",
                StickerText.Write(Thresold),
                StickerText.Write(ThresoldMin),
                StickerText.Write(Sharpness),
                $"{PassCount}"
            );

        /// <summary>
        /// Assigns the fields one by one, so an invalid value leaves the earlier ones changed.
        /// `IStickerDescription.Deserialize` handles this by replacing the settings.
        /// </summary>
        public void Deserialize(string text)
        {
            string[] fields = StickerText.Split(text, SerializationSeparator, 6, GetType());
            Enabled = bool.Parse(fields[1]);
            Thresold = StickerText.ReadFloat(fields[2]);
            ThresoldMin = StickerText.ReadFloat(fields[3]);
            Sharpness = StickerText.ReadFloat(fields[4]);
            PassCount = StickerText.ReadInt(fields[5]);
        }

        /// <summary>
        /// Compares the floats exactly, but the passes after limiting: stored counts of 4 and 9 are
        /// equal.
        /// </summary>
        public override bool Equals(object? obj) =>
            obj is AntialiasingSettings other
            && Enabled == other.Enabled
            && Thresold == other.Thresold
            && ThresoldMin == other.ThresoldMin
            && Sharpness == other.Sharpness
            && PassCount == other.PassCount;

        public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
    }
}
