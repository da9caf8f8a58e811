using Zorvik.Savegame;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>A slot for a part, in a deck or in the inventory.</summary>
public sealed class PerformanceSlot : IUnique, ISavable
{
    private IRnDProfile? _profile;
    private PerformancePart? _part;
    private Listeners<Action> _slotUnlockedEvent;

    /// <summary>For deserialisation.</summary>
    public PerformanceSlot() { }

    public PerformanceSlot(bool isLocked, PerformancePart? part)
    {
        UniqueID = PerformancePart.DrawUniqueID();
        IsLocked = isLocked;
        _part = part;
        Init();
    }

    public event Action SlotUnlockedEvent
    {
        add => _slotUnlockedEvent.Add(value);
        remove => _slotUnlockedEvent.Remove(value);
    }

    public int UniqueID { get; private set; }

    /// <summary>Whether a better league is required to unlock the slot.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>The part in the slot. Changes are reported to the profile.</summary>
    public PerformancePart? Part
    {
        get => _part;
        set
        {
            if (ReferenceEquals(value, _part))
                return;
            _part = value;
            if (_profile is null)
                return;
            _profile.OnPartChanged(this);
            value?.OnPartChangedSlot(_profile);
        }
    }

    /// <param name="profile">The profile that contains the slot. Null keeps the current profile, which is the player's own by default.</param>
    public void Init(IRnDProfile? profile = null) => _profile = profile ?? _profile ?? RnDHelpers.GetRnDProfile();

    public void Unlock()
    {
        if (!IsLocked)
            return;
        IsLocked = false;
        _slotUnlockedEvent.Alive?.Invoke();
    }

    public void Lock() => IsLocked = true;

    /// <summary>Reads the slot. The caller reports the change once for all slots.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.UID.Value] is not { } id || json[Keys.RnD.IsPerformanceSlotLocked.Value] is not { } isLocked)
            return false;
        UniqueID = id.AsInt;
        IsLocked = isLocked.AsBool;
        JSONNode? partJson = json[Keys.RnD.PerformanceSlotPart.Value];
        PerformancePart part =
            _part is { } current && current.UniqueID == (partJson?[Keys.UID.Value]).AsInt ? current : new PerformancePart();
        _part = part.SetFromJSON(partJson) && part.PartDescUID != 0 ? part : null;
        return true;
    }

    /// <summary>Removes the part. Called when the backend no longer sends this slot.</summary>
    public void Empty() => _part = null;

    /// <summary>Sets the part without reporting it.</summary>
    internal void SetPart(PerformancePart? part) => _part = part;

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(UniqueID),
            [Keys.RnD.IsPerformanceSlotLocked.Value] = JSONNode.Text(IsLocked),
            [Keys.RnD.PerformanceSlotPart.Value] = _part?.ToJSONString() ?? new JSONClass(),
        };

    public JSONNode SaveToJSON(Savegame.Savegame.Param? param)
    {
        var saved = new JSONClass { ["_uniqueID"] = JSONNode.Text(UniqueID), ["_isLocked"] = JSONNode.Text(IsLocked) };
        if (_part is not null)
            saved["_part"] = _part.SaveToJSON(param);
        return saved;
    }

    public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        UniqueID = json?["_uniqueID"] is { } id ? id.AsInt : PerformancePart.DrawUniqueID();
        IsLocked = (json?["_isLocked"]).AsBool;
        var part = new PerformancePart();
        _part = json?["_part"] is { } saved && part.LoadFromJSON(saved, param) ? part : null;
        Init();
        return true;
    }
}
