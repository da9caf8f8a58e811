using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Missions;

public partial class IMissionsProgression
{
    /// <summary>The start of a waiting time, and the device's time zone at that moment. This time zone determines when it is midnight.</summary>
    public class Cooldown
    {
        /// <summary>The minimum date means that it isn't set.</summary>
        [DtdSerializeField]
        internal DateTime _lastDate = DateTime.MinValue;

        /// <summary>Difference between UTC and the player's local time, in 100 ns.</summary>
        [DtdSerializeField]
        internal long _ticks;

        public Cooldown() { }

        public Cooldown(DateTime lastDate, long ticks) => (_lastDate, _ticks) = (lastDate, ticks);

        public DateTime LastDate => _lastDate;
        public long Ticks => _ticks;

        private TimeSpan Elapsed => GetTimeUTCNow() - _lastDate;

        public virtual DateTime GetTimeUTCNow() => ZorvikTime.UtcNow;

        /// <summary>Returns the device's local time, which may be wrong.</summary>
        public virtual DateTime GetTimeNow() => DateTime.Now;

        public virtual TimeSpan GetRemainingTimeFromHours(int totalHours) => GetRemainingTime(TimeSpan.FromHours(totalHours));

        /// <summary>Returns how much of the waiting time is left. Negative if the time is over.</summary>
        public TimeSpan GetRemainingTimeFromSeconds(int totalSeconds) => GetRemainingTime(TimeSpan.FromSeconds(totalSeconds));

        public void Set()
        {
            _lastDate = GetTimeUTCNow();
            _ticks = GetTimeUTCNow().Ticks - GetTimeNow().Ticks;
        }

        public void Reset()
        {
            _lastDate = DateTime.MinValue;
            _ticks = 0;
        }

        public bool IsActive() => _lastDate != DateTime.MinValue;

        public TimeSpan GetCooldownUntilMidnight()
        {
            DateTime local = ToLocal(GetTimeUTCNow());
            return local.Date.AddDays(1) - local;
        }

        public string GetFormattedCooldownUntilMidnight() =>
            LocalizationTools.FormatDDHHMMSS(GetCooldownUntilMidnight(), LocalizationTools.TimeSeparator.Space);

        /// <summary>Returns whether a new calendar day has begun since the cooldown was set.</summary>
        public bool HasOneDayPassed() => !IsActive() || ToLocal(GetTimeUTCNow()).Date > ToLocal(_lastDate).Date;

        public bool HasDaysPassed(int days) => !IsActive() || Elapsed.TotalDays >= days;

        public bool HasHoursPassed(int hours) => !IsActive() || Elapsed.TotalHours >= hours;

        public bool HasMinutesPassed(int minutes) => !IsActive() || Elapsed.TotalMinutes >= minutes;

        public bool HasSecondsPassed(int seconds) => !IsActive() || Elapsed.TotalSeconds >= seconds;

        private DateTime ToLocal(DateTime date) => date.AddTicks(-_ticks);

        private TimeSpan GetRemainingTime(TimeSpan total) => IsActive() ? total - Elapsed : total;
    }
}
