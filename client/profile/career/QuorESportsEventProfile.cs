using SeasonalContent;
using Zorvik.Common.Player;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>The player's times in an e-sports event.</summary>
public sealed class QuorESportsEventProfile : QuorSeasonalContentProfile
{
    private const float NoTime = -1f;

    /// <summary>Times in seconds, for the whole event and for each of its races.</summary>
    public sealed class PlayerTimes(int eventId, float eventTime, Dictionary<int, float> racesTimes)
    {
        public PlayerTimes()
            : this(0, 0f, []) { }

        public int EventId { get; set; } = eventId;
        public float EventTime { get; set; } = eventTime;

        /// <summary>Times by race ID.</summary>
        public Dictionary<int, float> RacesTimes { get; set; } = racesTimes;

        /// <summary>Reads the player's times. Stops at the first invalid entry.</summary>
        public bool SetFromJSON(JSONArray? times, IPlayerProfile? ownerProfile)
        {
            EventId = 0;
            EventTime = 0f;
            RacesTimes.Clear();
            if (times is null)
                return false;
            foreach (JSONNode? entry in times)
            {
                if (entry?[Keys.Time.Value] is not { } time)
                    return false;
                if (entry[Keys.Event.Value] is { } whole)
                {
                    EventId = whole.AsInt;
                    EventTime = time.AsFloat;
                }
                else if (entry[Keys.Race.Value] is { } race)
                    RacesTimes[race.AsInt] = time.AsFloat;
                else
                    return false;
            }
            return true;
        }
    }

    /// <summary>The player's times; null until the services have sent some.</summary>
    public PlayerTimes? CurrentPlayerTimes { get; private set; }

    // In seconds. A missing race time is -1. A missing event time is 0, or -1 before any times were received.
    public float GetEventTime() => CurrentPlayerTimes?.EventTime ?? NoTime;

    public float GetRaceTime(int raceId) => CurrentPlayerTimes?.RacesTimes.TryGetValue(raceId, out float time) == true ? time : NoTime;

    /// <summary>Returns the number of races for which the player has a time. Ignores the event ID.</summary>
    public int GetRaceWithTimeCount(int eventId) => CurrentPlayerTimes?.RacesTimes.Values.Count(static time => time > 0f) ?? 0;

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile)
    {
        bool isRead = base.SetFromJSON(json, ownerProfile);
        if (json?[Keys.Times.Value] is not { } times)
            return false;
        CurrentPlayerTimes ??= new PlayerTimes();
        return CurrentPlayerTimes.SetFromJSON(times as JSONArray, ownerProfile) && isRead;
    }
}
