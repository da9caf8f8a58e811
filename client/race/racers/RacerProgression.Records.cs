using Vehicle;
using Zorvik.Vehicle;

public partial class RacerProgression
{
    /// <summary>A racer's last and best time in a sector.</summary>
    public sealed class SectorData(int id)
    {
        private float _sectorTime = NoTime;
        private float _bestTime = NoTime;

        public int Id { get; } = id;

        /// <summary>The last time in the sector; <see cref="float.MaxValue"/> until there is one, like the best time.</summary>
        public float SectorTime
        {
            get => _sectorTime;
            set
            {
                _sectorTime = value;
                if (value < _bestTime)
                    BestTime = value;
            }
        }

        public float BestTime
        {
            get => _bestTime;
            set
            {
                _bestTime = value;
                IsSet = true;
            }
        }

        /// <summary>Whether the sector has a best time.</summary>
        public bool IsSet { get; private set; }

        internal void Restore(float sectorTime, float bestTime, bool isSet)
        {
            _sectorTime = sectorTime;
            _bestTime = bestTime;
            IsSet = isSet;
        }
    }

    /// <summary>A racer's data at the crossing of a marker.</summary>
    public sealed class LapData(Racer racer, int lapNumber, float lapTime, float totalTime, bool isBestLap, int markerIndex, bool isEnd)
    {
        public Racer Racer { get; } = racer;
        public Actor? VehicleActor => Racer.Actor;
        public int LapNumber { get; } = lapNumber;
        public float LapTimeInSeconds { get; } = lapTime;
        public TimeSpan LapTimeSpan => TimeSpan.FromSeconds(LapTimeInSeconds);
        public float TotalTimeInSeconds { get; } = totalTime;
        public TimeSpan TotalTimeSpan => TimeSpan.FromSeconds(TotalTimeInSeconds);
        public bool IsBestLap { get; } = isBestLap;

        /// <summary>In km/h.</summary>
        public int Speed { get; } = GetSpeed(racer.Actor!.Dynamics);

        /// <summary>Always 0. The racer's top speed is in <see cref="RacerProgression.TopSpeed"/>.</summary>
        public int TopSpeed => 0;

        /// <summary>Index of the marker, counted over all laps.</summary>
        public int MarkerIndex { get; } = markerIndex;

        /// <summary>Whether the racer has just completed the last lap.</summary>
        public bool IsEnd { get; } = isEnd;
    }
}
