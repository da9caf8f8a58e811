namespace Zorvik.Network;

public sealed partial class GSRTSessionInfo
{
    /// <summary>Statistics of values in milliseconds. <see cref="InstantMean"/> covers only the last values.</summary>
    public sealed class ImprovedIntRingBuffer(int size)
    {
        private readonly IntRingBuffer _buffer = new(Math.Max(1, size));
        private int _valuesCount;
        private float _globalMean;

        public int InstantMean => (int)MathF.Round(_buffer.Mean);
        public int MinValue { get; private set; } = int.MaxValue;
        public int MaxValue { get; private set; }
        public int GlobalMean => (int)MathF.Round(_globalMean);

        /// <param name="valueChangedEvent">Invoked with the mean of the last values when it changes.</param>
        public void NewValue(int value, Action<int>? valueChangedEvent)
        {
            if (value < 1)
                return;
            int previousMean = InstantMean;
            _buffer.Add(value);
            if (InstantMean != previousMean)
                valueChangedEvent.Alive?.Invoke(InstantMean);
            MinValue = Math.Min(MinValue, value);
            MaxValue = Math.Max(MaxValue, value);
            _globalMean = (value + _globalMean * _valuesCount) / (_valuesCount + 1);
            _valuesCount++;
        }
    }
}
