using RaceSettings;
using Zorvik.Catalogs;
using Zorvik.Serialization;

public sealed partial class RaceModesGlobalSettings
{
    /// <summary>Settings of checkpoint races, and of cars whose engine was shut down.</summary>
    public sealed class CheckpointSettings : StoredRecord, IRaceModeGlobalSettings
    {
        // Times are in seconds.
        [DtdSerializeField]
        internal float _defaultStartTime = 20f; // Stored; nothing reads it.

        [DtdSerializeField]
        internal float _defaultCheckpointBonus = 10f; // Stored; nothing reads it.

        [DtdSerializeField]
        internal float _defaultFirstCheckpointTime = 10f; // Stored; nothing reads it.

        [DtdSerializeField]
        internal float _freeWheelTime = 5f; // Stored; nothing reads it.

        [DtdSerializeField]
        internal float _freeWheelThresholdSpeed = 30f; // Stored; nothing reads it.

        [DtdSerializeField]
        internal float _freeWheelBreakValue;

        // Older files store the curves as bytes.
        [DtdSerializeField]
        internal List<byte> _placementOffsetCurveData = [];

        [DtdSerializeField]
        internal int _placementOffsetCurveCount;

        [DtdSerializeField]
        internal List<byte> _checkpointTimeDecrementCurveData = [];

        [DtdSerializeField]
        internal int _checkpointTimeDecrementCurveCount;

        [DtdSerializeField]
        internal List<byte> _checkpointPositionCurveData = [];

        [DtdSerializeField]
        internal int _checkpointPositionCurveCount;

        [DtdSerializeField]
        internal List<SerializableKeyframe> _placementOffsetCurveKeyframes = [];

        [DtdSerializeField]
        internal List<SerializableKeyframe> _checkpointTimeDecrementCurveKeyframes = [];

        [DtdSerializeField]
        internal List<SerializableKeyframe> _checkpointPositionCurveKeyframes = [];

        [DtdSerializeField]
        internal int _currentVersion = StoredCurve.RawVersion;

        private AnimationCurve _placementOffsetCurve = MakeFlat();
        private AnimationCurve _checkpointTimeDecrementCurve = MakeFlat();
        private AnimationCurve _checkpointPositionCurve = MakeFlat();

        public float DefaultStartTime => _defaultStartTime;
        public float DefaultCheckpointBonus => _defaultCheckpointBonus;
        public float DefaultFirstCheckpointTime => _defaultFirstCheckpointTime;
        public float FreeWheelTime => _freeWheelTime;
        public float FreeWheelThresholdSpeed => _freeWheelThresholdSpeed;

        /// <summary>How hard a car brakes after its engine was shut down.</summary>
        public float FreeWheelBreakValue => _freeWheelBreakValue;

        // Curves over the progress of the race, from 0 to 1. The game doesn't evaluate them.
        public AnimationCurve PlacementOffsetCurve => _placementOffsetCurve;
        public AnimationCurve CheckpointTimeDecrementCurve => _checkpointTimeDecrementCurve;
        public AnimationCurve CheckpointPositionCurve => _checkpointPositionCurve;

        public void OnPreSerialize(ICatalog catalog)
        {
            SerializableKeyframe.ExtractFromAnimationCurve(_placementOffsetCurve, ref _placementOffsetCurveKeyframes);
            SerializableKeyframe.ExtractFromAnimationCurve(_checkpointTimeDecrementCurve, ref _checkpointTimeDecrementCurveKeyframes);
            SerializableKeyframe.ExtractFromAnimationCurve(_checkpointPositionCurve, ref _checkpointPositionCurveKeyframes);
            _currentVersion = StoredCurve.KeyframeVersion;
        }

        public void OnPostDeserialize(ICatalog catalog)
        {
            if (StoredCurve.IsRaw(_currentVersion))
            {
                ReadRaw(ref _placementOffsetCurve, _placementOffsetCurveData, _placementOffsetCurveCount);
                ReadRaw(ref _checkpointTimeDecrementCurve, _checkpointTimeDecrementCurveData, _checkpointTimeDecrementCurveCount);
                ReadRaw(ref _checkpointPositionCurve, _checkpointPositionCurveData, _checkpointPositionCurveCount);
                return;
            }
            SerializableKeyframe.ApplyToAnimationCurve(ref _placementOffsetCurve, _placementOffsetCurveKeyframes);
            SerializableKeyframe.ApplyToAnimationCurve(ref _checkpointTimeDecrementCurve, _checkpointTimeDecrementCurveKeyframes);
            SerializableKeyframe.ApplyToAnimationCurve(ref _checkpointPositionCurve, _checkpointPositionCurveKeyframes);
        }

        private static AnimationCurve MakeFlat() => new(new Keyframe(0f, 1f), new Keyframe(1f, 1f));

        private static void ReadRaw(ref AnimationCurve curve, List<byte> bytes, int keyCount)
        {
            if (bytes.Count > 0)
                curve = StoredCurve.FromRaw(bytes, keyCount);
        }
    }
}
