namespace Zorvik.Network;

public sealed partial class GSRTSessionInfo
{
    /// <summary>The mean of the last values, and what all of them were like. Milliseconds; values below 1 count as none.</summary>
    public sealed class ImprovedIntRingBuffer(int size)
    {
        private readonly IntRingBuffer _buffer = new(Math.Max(1, size));
        private int _valuesCount;
        private float _globalMean;

        public int InstantMean => (int)MathF.Round(_buffer.Mean);
        public int MinValue { get; private set; } = int.MaxValue;
        public int MaxValue { get; private set; }
        public int GlobalMean => (int)MathF.Round(_globalMean);

        /// <param name="valueChangedEvent">Told the mean of the last values when it has changed.</param>
        public void NewValue(int value, Action<int>? valueChangedEvent)
        {
            if (value < 1) return;
            int previousMean = InstantMean;
            _buffer.Add(value);
            if (InstantMean != previousMean) valueChangedEvent.Alive?.Invoke(InstantMean);
            MinValue = Math.Min(MinValue, value);
            MaxValue = Math.Max(MaxValue, value);
            _globalMean = (value + _globalMean * _valuesCount) / (_valuesCount + 1);
            _valuesCount++;
        }
    }
}
