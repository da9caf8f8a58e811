using Zorvik.Catalogs;
using Zorvik.Serialization;

public sealed partial class RaceModesGlobalSettings
{
    /// <summary>Settings for the grid, the rivals' start, and extra gravity and grip.</summary>
    public sealed class DerbySettings : StoredRecord, IRaceModeGlobalSettings
    {
        [DtdSerializeField]
        internal float _distanceBetweenCars = 8f;

        [DtdSerializeField]
        internal float _startBoostDuration = 5f;

        [DtdSerializeField]
        internal float _startBoostLerpDuration = 10f;

        [DtdSerializeField]
        internal float _startBoostDistanceOffset = 96f;

        [DtdSerializeField]
        internal float _extraGravityCoefficientNoAssist;

        [DtdSerializeField]
        internal float _extraGravityCoefficientFullAssist;

        [DtdSerializeField]
        internal float _extraGravityCoefficientWhenCollidingWallOnAirNoAssist = 3f;

        [DtdSerializeField]
        internal float _extraGravityCoefficientWhenCollidingWallOnAirFullAssist = 3f;

        [DtdSerializeField]
        internal float _opponentExtraGravityCoefficientOnAirNoAssist = 3f;

        [DtdSerializeField]
        internal float _opponentExtraGravityCoefficientOnAirFullAssist = 3f;

        [DtdSerializeField]
        internal float _opponentExtraFrictionScaleNoAssist;

        [DtdSerializeField]
        internal float _opponentExtraFrictionScaleFullAssist;

        /// <summary>Distance between successive cars on the grid, in metres along the track.</summary>
        public float DistanceBetweenCars => _distanceBetweenCars;

        // Rivals slow down when they are far ahead of the player. The start boost helps the player: for `StartBoostDuration` seconds after the start,
        // the rivals' lead counts as `StartBoostDistanceOffset` metres longer, so that they slow down sooner. Then this offset falls to 0 within
        // `StartBoostLerpDuration` seconds.
        public float StartBoostDuration => _startBoostDuration;
        public float StartBoostLerpDuration => _startBoostLerpDuration;
        public float StartBoostDistanceOffset => _startBoostDistanceOffset;

        public float ExtraGravityCoefficientNoAssist => _extraGravityCoefficientNoAssist;
        public float ExtraGravityCoefficientFullAssist => _extraGravityCoefficientFullAssist;
        public float ExtraGravityCoefficientWhenCollidingWallOnAirNoAssist => _extraGravityCoefficientWhenCollidingWallOnAirNoAssist;
        public float ExtraGravityCoefficientWhenCollidingWallOnAirFullAssist => _extraGravityCoefficientWhenCollidingWallOnAirFullAssist;
        public float OpponentExtraGravityCoefficientOnAirNoAssist => _opponentExtraGravityCoefficientOnAirNoAssist;
        public float OpponentExtraGravityCoefficientOnAirFullAssist => _opponentExtraGravityCoefficientOnAirFullAssist;
        public float OpponentExtraFrictionScaleNoAssist => _opponentExtraFrictionScaleNoAssist;
        public float OpponentExtraFrictionScaleFullAssist => _opponentExtraFrictionScaleFullAssist;
    }
}
