using Vehicle;
using Zorvik.Vehicle;

public partial class RacerProgression
{
    /// <summary>How long a racer took for a part of the lap, now and at best.</summary>
    public sealed class SectorData(int id)
    {
        private float _sectorTime = NoTime;
        private float _bestTime = NoTime;

        public int Id { get; } = id;

        /// <summary>The largest float until there is one, as the best.</summary>
        public float SectorTime
        {
            get => _sectorTime;
            set
            {
                _sectorTime = value;
                if (value < _bestTime) BestTime = value;
            }
        }

        public float BestTime
        {
            get => _bestTime;
            set => (_bestTime, IsSet) = (value, true);
        }

        /// <summary>The sector has a best time.</summary>
        public bool IsSet { get; private set; }

        internal void Restore(float sectorTime, float bestTime, bool isSet) =>
            (_sectorTime, _bestTime, IsSet) = (sectorTime, bestTime, isSet);
    }

    /// <summary>What happened to whom at which marker.</summary>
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

        /// <summary>Isn't filled here: the progression has it.</summary>
        public int TopSpeed => 0;

        /// <summary>The marker's number, which runs on over the laps.</summary>
        public int MarkerIndex { get; } = markerIndex;

        /// <summary>It was the last lap.</summary>
        public bool IsEnd { get; } = isEnd;
    }
}
