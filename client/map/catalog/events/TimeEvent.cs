/*
 * Adds the lengths of three consecutive phases, counted in whole days, to a map event. Subclasses
 * extend the Clone and ToJSONString chain, in which each level handles its own fields after
 * calling its base.
 */
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>An event with a start and an end.</summary>
public class TimeEvent : Event
{
    [DtdSerializeField]
    internal int _dayBefore;

    [DtdSerializeField]
    internal int _dayActivated = 1;

    [DtdSerializeField]
    internal int _dayAfter = 1;

    /// <summary>
    /// Set in the constructor so that each subclass instance carries the flag without repeating it.
    /// </summary>
    public TimeEvent() => _isTimeEvent = true;

    // In days: announcement, event, and display of the results.
    public int DayBefore
    {
        get => _dayBefore;
        set => _dayBefore = value;
    }

    public int DayActivated
    {
        get => _dayActivated;
        set => _dayActivated = value;
    }

    public int DayAfter
    {
        get => _dayAfter;
        set => _dayAfter = value;
    }

    public override void Clone(Element source)
    {
        base.Clone(source);
        // Throws an InvalidCastException if the source isn't a TimeEvent; a plain Event has no day
        // counts to copy.
        var other = (TimeEvent)source;
        _dayBefore = other._dayBefore;
        _dayActivated = other._dayActivated;
        _dayAfter = other._dayAfter;
    }

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.DayBefore.Value] = JSONNode.Text(_dayBefore);
        json[Keys.DayActivated.Value] = JSONNode.Text(_dayActivated);
        json[Keys.DayAfter.Value] = JSONNode.Text(_dayAfter);
        return json;
    }
}
