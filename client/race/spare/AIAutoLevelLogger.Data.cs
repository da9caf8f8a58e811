/*
 * Collects the figures of one race and hands them to analytics or turns them into a line of text.
 * The setters each fill some columns of a shared dictionary, in whatever order they are called,
 * while the levels of the car's parts go into a separate array. WriteNewEntry in the logger then
 * calls SendDataToAnalytics, which reads everything back by column and part index. The two outputs
 * treat gaps differently: analytics gets 0 for a column that was never set, while the text line
 * gets an empty cell and a warning is logged.
 */
using Analytics;
using QuorProfile;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace AutoLevel;

// The data that is logged for each race.
public sealed partial class AIAutoLevelLogger
{
    /// <summary>The columns, in the order in which a line contains them.</summary>
    public enum Columns
    {
        RaceID = 0,
        RaceName = 1,
        ReferenceTime = 2,
        RequestedGhostMin = 3,
        RequestedGhostMax = 4,
        ActualGhostMin = 5,
        ActualGhostMax = 6,
        PredictedPlayerTime = 7,
        ActualPlayerTime = 8,
        UsedTimeRatio = 9,
        BrakingAssistance = 10,
        SteeringAssitance = 11,
        AntiSkidding = 12,
        Car = 13,
        SuggestedIP = 14,
        CarIP = 15,
        /// <summary>
        /// Must stay last and equal the number of columns, as GenerateLine loops from 0 up to it. A
        /// new column takes 16 and moves this to 17.
        /// </summary>
        _count = 16,
    }

    /// <summary>The logged data of one race.</summary>
    public sealed class Data
    {
        /// <summary>
        /// Values are stored as objects because the columns mix texts and numbers. Number converts
        /// them back, so a value for a numeric column must be one that Convert.ToSingle accepts.
        /// </summary>
        private readonly Dictionary<Columns, object> _entries = [];

        /// <summary>The level of each type of part, in the catalog's order; -1 if the car has no such part.</summary>
        private int[]? _vehicleParts;

        /// <summary>
        /// Looked up at each use rather than kept, so the catalog must be available whenever
        /// SetParts runs.
        /// </summary>
        private static Catalog Cars => DatabaseManager.Instance.GetCatalog<Catalog>()!;

        public void SetEntry<T>(Columns col, T value)
            where T : notnull
        {
            // The indexer overwrites, so the last value set for a column wins and repeated calls
            // don't throw.
            _entries[col] = value;
        }

        /// <param name="referenceTime">The time to beat, in seconds.</param>
        public void SetRaceInfo(IRace race, IRaceEvent? raceEvent, float referenceTime, float requestedGhostMin, float requestedGhostMax)
        {
            SetEntry(Columns.ReferenceTime, referenceTime);
            // The cast throws if the race doesn't implement IUnique. ReferenceTime is already set
            // by then, but the columns below aren't.
            SetEntry(Columns.RaceID, ((IUnique)race).UniqueID);
            SetEntry(Columns.RequestedGhostMin, requestedGhostMin);
            SetEntry(Columns.RequestedGhostMax, requestedGhostMax);
            SetEntry(Columns.RaceName, FormatHelper.FormatRaceName(race, raceEvent));
        }

        public void SetCarInfo(ModelDescription desc, QuorVehicleProfile profile)
        {
            SetEntry(Columns.Car, $"{desc.Name} ({desc.UniqueID})");
            SetParts(profile);
        }

        /// <summary>
        /// The result has one slot for each part type, even for parts that the car lacks, so an
        /// index means the same type for every car. GetPart and the analytics fields rely on this.
        /// </summary>
        public void SetParts(QuorVehicleProfile profile) =>
            _vehicleParts = Array.ConvertAll(Cars.PartTypes, type => profile.FindCurrentPartDescriptionByType(type.UniqueID)?.Level ?? -1);

        public void SetAssitancesInfo(ISettingsProfile profile)
        {
            SetEntry(Columns.BrakingAssistance, profile.BrakingAssistance);
            SetEntry(Columns.SteeringAssitance, profile.SteeringAssistance);
            SetEntry(Columns.AntiSkidding, profile.AntiSkiddingAssistance);
        }

        public void SetEndRaceInfo(
            float actualGhostMin,
            float actualGhostMax,
            float predictedPlayerTime,
            float realPlayerTime,
            float usedTimeRatio
        )
        {
            SetEntry(Columns.ActualGhostMin, actualGhostMin);
            SetEntry(Columns.ActualGhostMax, actualGhostMax);
            SetEntry(Columns.PredictedPlayerTime, predictedPlayerTime);
            SetEntry(Columns.ActualPlayerTime, realPlayerTime);
            SetEntry(Columns.UsedTimeRatio, usedTimeRatio);
        }

        public void SetIPInfo(int playerIP, int suggestedIP)
        {
            SetEntry(Columns.CarIP, playerIP);
            SetEntry(Columns.SuggestedIP, suggestedIP);
        }

        /// <summary>Returns the value of an entry; 0 if it was never set.</summary>
        public object GetEntry(Columns col) => _entries.GetValueOrDefault(col, 0);

        /// <summary>
        /// Returns 0 if SetParts was never called or the index is past the end, but -1 if the car
        /// lacks the part. With levels [3, -1], index 0 gives 3, index 1 gives -1 and index 5 gives
        /// 0.
        /// </summary>
        public int GetPart(int partIndex) => _vehicleParts?.ElementAtOrDefault(partIndex) ?? 0;

        /// <summary>Returns the values and the levels of the parts, each followed by a separator.</summary>
        public string GenerateLine()
        {
            var line = new System.Text.StringBuilder();
            for (Columns col = 0; col < Columns._count; col++)
            {
                // Unlike GetEntry, this gives null for a missing column, so a gap can be told from
                // a real 0, which is written as "0" without a warning.
                string? text = _entries.GetValueOrDefault(col)?.ToString();
                if (string.IsNullOrWhiteSpace(text))
                {
                    Logger.LogWarning(nameof(AIAutoLevelLogger), $"You forgot to set a value for : {col}");
                    text = "";
                }
                // The separator follows even an empty text, so later values keep their column. A
                // missing Car between 1 and 90 gives "1;;90;".
                line.Append(text).Append(SEPARATOR);
            }
            // The parts come after the 16 columns in the catalog's order. Without a call to
            // SetParts, the line ends after the columns.
            foreach (int level in _vehicleParts ?? [])
                line.Append(level).Append(SEPARATOR);
            return line.ToString();
        }

        /// <summary>
        /// Without an analytics manager or user service, the chain stops before the parameters are
        /// built, and nothing is sent or logged. The part names below are tied to positions 0 to 17
        /// in the catalog's part types, so a new order in the catalog would report levels under the
        /// wrong names.
        /// </summary>
        public void SendDataToAnalytics() =>
            AnalyticsManager
                .TryGetInstance?.GetService<UserService>()
                ?.UserProgression(
                    IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                    new AnalyticsRaceProgressionParameters
                    {
                        RaceName = Text(Columns.RaceName),
                        RaceID = (int)Number(Columns.RaceID),
                        ReferenceTime = Number(Columns.ReferenceTime),
                        RequestedGhostMin = Number(Columns.RequestedGhostMin),
                        RequestedGhostMax = Number(Columns.RequestedGhostMax),
                        ActualGhostMin = Number(Columns.ActualGhostMin),
                        ActualGhostMax = Number(Columns.ActualGhostMax),
                        PredictedPlayerTime = Number(Columns.PredictedPlayerTime),
                        ActualPlayerTime = Number(Columns.ActualPlayerTime),
                        UsedTimeRatio = Number(Columns.UsedTimeRatio),
                        BrakingAssistance = Number(Columns.BrakingAssistance),
                        SteeringAssistance = Number(Columns.SteeringAssitance),
                        AntiSkidding = Number(Columns.AntiSkidding),
                        Vehicle = Text(Columns.Car),
                        VehicleIP = (int)Number(Columns.CarIP),
                        Engine = GetPart(0),
                        Tires = GetPart(1),
                        Aerodynamics = GetPart(2),
                        BodyWeight = GetPart(3),
                        Gearbox = GetPart(4),
                        Brakes = GetPart(5),
                        Spoiler = GetPart(6),
                        FrontBumper = GetPart(7),
                        RearBumper = GetPart(8),
                        SideSkirts = GetPart(9),
                        ExhaustPipe = GetPart(10),
                        Body = GetPart(11),
                        Interior = GetPart(12),
                        FrontHood = GetPart(13),
                        RearHood = GetPart(14),
                        Caliper = GetPart(15),
                        Pilote = GetPart(16),
                        Rims = GetPart(17),
                    }
                );

        /// <summary>
        /// A column that was never set comes back as the int 0 and becomes 0f. A text that isn't a
        /// number makes the conversion throw.
        /// </summary>
        private float Number(Columns col) => Convert.ToSingle(GetEntry(col));

        /// <summary>
        /// A column that was never set gives the text "0", not an empty one.
        /// </summary>
        private string Text(Columns col) => GetEntry(col).ToString()!;
    }
}
