/*
 * Saves, loads and prints the physical description of a vehicle. The fields hold the description
 * in use, while _modeDescriptionContents keeps a block of bytes for each mode. Loading stores the
 * block of a mode in its slot and passes it to TryRead, which tries the current format, then the
 * outdated one, and computes the dependent values after either. Because reading overwrites the
 * fields directly, the last block that was read successfully is kept and applied again after a
 * failure. The serializing and deserializing methods must visit the same values in the same order.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The physical description of a vehicle, stored as a block of bytes for each type of track.</summary>
public abstract partial class Dynamics
{
    // Plausible masses in kg, and lengths in metres.
    private const float MinMass = 1f;
    /// <summary>
    /// Both limits apply to the start mass and the end mass.
    /// </summary>
    private const float MaxMass = 100_000f;
    /// <summary>
    /// Applies only to the inertia tensor sizes. The bounds are checked only against MaxSize.
    /// </summary>
    private const float MinSize = 0.01f;
    private const float MaxSize = 100f;

    /// <summary>
    /// Indexed by DynamicsMode. Null means that the mode has no description of its own.
    /// </summary>
    private readonly byte[]?[] _modeDescriptionContents = new byte[]?[(int)DynamicsMode.Count];

    /// <summary>The last valid description. Restored if a new one can't be read.</summary>
    private byte[]? _validDescriptionContent;

    /// <summary>
    /// Read and written back with the description, but TryRead doesn't choose the format by it. The
    /// format is found by trying.
    /// </summary>
    private byte _descriptionVersion;

    /// <summary>Returns the descriptions for all types of track.</summary>
    public byte[] GetDescriptionContent()
    {
        using Lock.Scope hold = LockUpdates();
        // The fields may have changed since the slot was filled, so the slot of the current mode
        // is written anew. The other slots keep their stored bytes.
        _modeDescriptionContents[(int)_mode] = _GetDescriptionContent();
        return Write(writer =>
        {
            // A flag precedes each slot, so that empty ones can be skipped when reading. The
            // position alone tells which mode a block belongs to.
            foreach (byte[]? content in _modeDescriptionContents)
            {
                writer.Write(content is not null);
                if (content is not null)
                    writer.Write(content);
            }
        });
    }

    /// <summary>Returns the vehicle's current description for its current type of track.</summary>
    public byte[] _GetDescriptionContent() => Write(SerializeDescription);

    /// <summary>
    /// Reads the descriptions for all types of track, and applies the description for roads. Returns false if this description can't be read.
    /// </summary>
    /// <param name="descriptionName">Not used.</param>
    /// <param name="isDescriptionContentOutdated">Whether there is no content, or a description has an older format.</param>
    public bool TryDeserializeDescription(string descriptionName, byte[] descriptionContent, out bool isDescriptionContentOutdated)
    {
        // True for null as well as for an empty array.
        isDescriptionContentOutdated = descriptionContent is not { Length: > 0 };
        if (isDescriptionContentOutdated)
            return false;
        using var reader = new SerializationReader(new MemoryStream(descriptionContent), -1);
        for (var mode = DynamicsMode.Normal; mode < DynamicsMode.Count; mode++)
        {
            // A mode without a block keeps whatever its slot held before.
            if (!reader.ReadBoolean())
                continue;
            // Stored before it is checked, because the call below takes the content from the slot.
            _modeDescriptionContents[(int)mode] = reader.ReadByteArray();
            bool isRead = TryDeserializeDescription(mode, out bool isModeOutdated);
            // The other modes fall back to the block for Normal, so nothing useful can follow if
            // that one fails. The modes after it aren't read.
            if (!isRead && mode == DynamicsMode.Normal)
                return false;
            // The slot shares the array of Normal instead of holding a copy, unlike after
            // CopyMode.
            if (!isRead)
                _modeDescriptionContents[(int)mode] = _modeDescriptionContents[(int)DynamicsMode.Normal];
            // One outdated mode is enough to mark the whole content as outdated.
            isDescriptionContentOutdated |= isModeOutdated;
        }
        // Each successful read above has overwritten the fields, so they may now hold the
        // description of another mode.
        TrySetMode(DynamicsMode.Normal);
        return true;
    }

    /// <summary>Applies the description for a type of track. Returns false if there is none or it can't be read.</summary>
    public bool TryDeserializeDescription(DynamicsMode mode, out bool isModeDescriptionContentOutdated)
    {
        isModeDescriptionContentOutdated = false;
        // Count isn't an index of the array, so it must be excluded before the lookup. For Count
        // and for an empty slot, the out value stays false.
        return mode != DynamicsMode.Count
            && _modeDescriptionContents[(int)mode] is { } content
            && _TryDeserializeDescription(content, out isModeDescriptionContentOutdated);
    }

    /// <summary>Applies the description for one type of track. If it can't be read, the last valid description is restored.</summary>
    public bool _TryDeserializeDescription(byte[] descriptionContent, out bool isDescriptionContentOutdated)
    {
        // A failed read may already have replaced some of the fields, which is why the last valid
        // description must be applied again. If there is none yet, the fields keep what was read
        // up to the failure.
        bool isRead = TryRead(descriptionContent, out isDescriptionContentOutdated);
        // Content in the outdated format counts as valid too, because TryRead returns true for it.
        // The array is kept without copying, so it must not be changed afterwards.
        if (isRead)
            _validDescriptionContent = descriptionContent;
        else if (_validDescriptionContent is not null)
            TryRead(_validDescriptionContent, out _);
        // Refers to the new content, so it is false even if the last valid description was
        // restored.
        return isRead;
    }

    /// <summary>Copies the description of one mode to another.</summary>
    public void CopyMode(DynamicsMode fromMode, DynamicsMode toMode) =>
        _modeDescriptionContents[(int)toMode] = (byte[]?)_modeDescriptionContents[(int)fromMode]?.Clone();

    /// <summary>
    /// The order is the format, because the values carry no names. The groups match ReadHead,
    /// ReadBody and ReadPenalties, with the descriptions of the components between them. A value
    /// added here must be added at the same place in the reading methods.
    /// </summary>
    public virtual void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(_descriptionVersion);
        writer.Write(_activationTime);
        writer.Write(_deactivationTime);
        writer.Write((byte)_mode);
        writer.Write(_frequency);
        _collider.SerializeDescription(writer);
        _engine.SerializeDescriptionRec(writer);
        writer.Write(_antiPitchCoefficient);
        writer.Write(_antiRollCoefficient);
        writer.Write(_startMass);
        writer.Write(_endMass);
        writer.WriteObject(_startInertiaTensorSize);
        writer.WriteObject(_endInertiaTensorSize);
        writer.WriteObject(LocalBounds);
        writer.Write(_minVelocity);
        writer.Write(_startMaxVelocityInKmph);
        writer.Write(_endMaxVelocityInKmph);
        writer.Write(_startStraightLineMotionDataArray);
        writer.Write(_endStraightLineMotionDataArray);
        _analyzer.SerializeDescription(writer);
        writer.Write(_autoSteeringControlMaxPenaltyCoefficient);
        writer.Write(_stabilityAssistanceMaxPenaltyCoefficient);
        _brakingControl.SerializeDescription(writer);
        _steeringControl.SerializeDescription(writer);
        // The contexts are written without a count or a type, so DescribedContexts must yield the
        // same contexts in the same order when reading.
        foreach (BaseContext context in DescribedContexts)
            context.SerializeDescription(writer);
    }

    /// <summary>
    /// Must consume exactly what SerializeDescription wrote, since one value too many or too few
    /// shifts everything after it.
    /// </summary>
    public virtual void DeserializeDescription(SerializationReader reader)
    {
        ReadHead(reader);
        _collider.DeserializeDescription(reader);
        _engine.DeserializeDescriptionRec(reader);
        ReadBody(reader);
        _analyzer.DeserializeDescription(reader);
        ReadPenalties(reader);
        _brakingControl.DeserializeDescription(reader);
        _steeringControl.DeserializeDescription(reader);
        foreach (BaseContext context in DescribedContexts)
            context.DeserializeDescription(reader);
    }

    /// <summary>
    /// Differs from DeserializeDescription only in the calls to the components. The vehicle's own
    /// values have the same layout in both formats, so a change to ReadHead, ReadBody or
    /// ReadPenalties affects both.
    /// </summary>
    public virtual void DeserializeOutdatedDescription(SerializationReader reader)
    {
        ReadHead(reader);
        _collider.DeserializeOutdatedDescription(reader);
        _engine.DeserializeOutdatedDescriptionRec(reader);
        ReadBody(reader);
        _analyzer.DeserializeOutdatedDescription(reader);
        ReadPenalties(reader);
        _brakingControl.DeserializeOutdatedDescription(reader);
        _steeringControl.DeserializeOutdatedDescription(reader);
        foreach (BaseContext context in DescribedContexts)
            context.DeserializeOutdatedDescription(reader);
    }

    /// <summary>Computes the values that depend on the description, and resets the vehicle's settings to their lowest level.</summary>
    public virtual void PostDeserializeDescription()
    {
        _collider.PostDeserializeDescription();
        _engine.PostDeserializeDescriptionRec();
        EndTable(_startStraightLineMotionDataArray);
        EndTable(_endStraightLineMotionDataArray);
        _analyzer.PostDeserializeDescription();
        _brakingControl.PostDeserializeDescription();
        _steeringControl.PostDeserializeDescription();
        foreach (BaseContext context in DescribedContexts)
            context.PostDeserializeDescription();
        // The levels must be reset before they are applied, or the new description would be
        // combined with the levels of the previous one.
        _dynamicSettings.Set(0f);
        ApplyDynamicSettings(_dynamicSettings);
        SaveLiteMotion();

        // There is no acceleration at the maximum speed, regardless of the last measurement.
        static void EndTable(LinearMotionData[]? table)
        {
            // A missing or empty table is left alone. The last record can't be null after reading,
            // because ReadTable rejects null records.
            if (table is { Length: > 0 })
                table[^1].LoadedEngineMeasure.LocalAcceleration = Vector3.Zero;
        }
    }

    /// <summary>Writes the description as readable text.</summary>
    public void WriteDescriptionFile(string fileName, string folder)
    {
        using TextWriter writer = Utils.CreateTextWriter(fileName, folder);
        WriteDescriptionFile(writer);
    }

    /// <summary>
    /// Not a complete copy of the binary description. The tables of straight-line motion are left
    /// out, and of the bounds only the size and extents are written, without the centre.
    /// </summary>
    public virtual void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Dynamics -----");
        Utils.Write(fileWriter, "DescriptionVersion", _descriptionVersion);
        Utils.Write(fileWriter, "ActivationTime", _activationTime, "s");
        Utils.Write(fileWriter, "DeactivationTime", _deactivationTime, "s");
        Utils.Write(fileWriter, "Mode", _mode);
        Utils.Write(fileWriter, "Frequency", _frequency, " Hz");
        _collider.WriteDescriptionFile(fileWriter);
        _engine.WriteDescriptionFileRec(fileWriter);
        Utils.Write(fileWriter, "AntiPitchCoefficient", _antiPitchCoefficient);
        Utils.Write(fileWriter, "AntiRollCoefficient", _antiRollCoefficient);
        Utils.Write(fileWriter, "StartMass", _startMass, " Kg");
        Utils.Write(fileWriter, "EndMass", _endMass, " Kg");
        Utils.Write(fileWriter, "StartInertiaTensorSize", _startInertiaTensorSize);
        Utils.Write(fileWriter, "EndInertiaTensorSize", _endInertiaTensorSize);
        Utils.Write(fileWriter, "LocalBoundsSize", LocalBounds.Size);
        Utils.Write(fileWriter, "LocalBoundsExtents", LocalBounds.Extents);
        Utils.Write(fileWriter, "MinVelocity", _minVelocity, " m/s");
        Utils.Write(fileWriter, "StartMaxVelocityInKmph", _startMaxVelocityInKmph, " Km/h");
        Utils.Write(fileWriter, "EndMaxVelocityInKmph", _endMaxVelocityInKmph, " Km/h");
        _analyzer.WriteDescriptionFile(fileWriter);
        Utils.Write(fileWriter, "AutoSteeringControlMaxPenaltyCoefficient", _autoSteeringControlMaxPenaltyCoefficient);
        Utils.Write(fileWriter, "StabilityAssistanceMaxPenaltyCoefficient", _stabilityAssistanceMaxPenaltyCoefficient);
        _brakingControl.WriteDescriptionFile(fileWriter);
        _steeringControl.WriteDescriptionFile(fileWriter);
        foreach (BaseContext context in DescribedContexts)
            context.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End Dynamics ------");
    }

    /// <summary>Tries the current format first, then the previous one.</summary>
    private bool TryRead(byte[] content, out bool isOutdated)
    {
        // Missing content is reported as outdated, but it isn't logged and no format is tried.
        isOutdated = content is not { Length: > 0 };
        if (isOutdated)
            return false;
        try
        {
            using var reader = new SerializationReader(new MemoryStream(content), -1);
            DeserializeDescription(reader);
            // Inside the try block, so that values which can be read but fail in this step also
            // lead to the outdated format.
            PostDeserializeDescription();
        }
        catch (Exception error)
        {
            // Some vehicles are read on worker threads, so log on the main thread.
            string warning = $"{Name} - TryDeserializeDescription exception: {error.Message}";
            // The text is built before posting, so it contains the name the vehicle had when the
            // error occurred.
            global::Engine.MainThread.Post(() => Log.Warning(warning, error));
            // Stays true even if the outdated format fails as well, so the return value must be
            // checked to tell the two cases apart.
            isOutdated = true;
            return TryReadOutdated(content);
        }
        return true;
    }

    private bool TryReadOutdated(byte[] content)
    {
        try
        {
            // Needs a new reader on the same bytes, because the first attempt stopped somewhere in
            // the middle.
            using var reader = new SerializationReader(new MemoryStream(content), -1);
            DeserializeOutdatedDescription(reader);
            PostDeserializeDescription();
            return true;
        }
        catch (Exception)
        {
            // The warning about the current format was already logged.
            return false;
        }
    }

    private void ReadHead(SerializationReader reader)
    {
        _descriptionVersion = reader.ReadByte();
        _activationTime = reader.ReadFinite();
        _deactivationTime = reader.ReadFinite();
        // The limit is OffRoad and not Count, because a description always belongs to a real mode.
        _mode = (DynamicsMode)reader.ReadId((int)DynamicsMode.OffRoad);
        // Assigned through the property, so that its setter runs, although SerializeDescription
        // writes the field.
        Frequency = reader.ReadFinite();
    }

    private void ReadBody(SerializationReader reader)
    {
        _antiPitchCoefficient = reader.ReadFinite();
        _antiRollCoefficient = reader.ReadFinite();
        _startMass = reader.ReadInRange(MinMass, MaxMass);
        _endMass = reader.ReadInRange(MinMass, MaxMass);
        _startInertiaTensorSize = reader.ReadVector3InRange(MinSize, MaxSize);
        _endInertiaTensorSize = reader.ReadVector3InRange(MinSize, MaxSize);
        var bounds = (Bounds)reader.ReadObject()!;
        // Written as a negated comparison so that NaN is rejected too. A comparison with NaN is
        // false, so testing for lengths above MaxSize would let it pass. The centre is limited as
        // well as the extents, so bounds far away from the vehicle are refused.
        if (!(bounds.Center.Length <= MaxSize && bounds.Extents.Length <= MaxSize))
            throw new InvalidDataException($"Invalid bounds in the description: {bounds}");
        // Assigned only after the check, so that rejected bounds never reach the property.
        LocalBounds = bounds;
        _minVelocity = reader.ReadFinite();
        _startMaxVelocityInKmph = reader.ReadFinite();
        _endMaxVelocityInKmph = reader.ReadFinite();
        _startStraightLineMotionDataArray = ReadTable(reader);
        _endStraightLineMotionDataArray = ReadTable(reader);
    }

    private static LinearMotionData[]? ReadTable(SerializationReader reader)
    {
        LinearMotionData?[]? table = reader.ReadObjectArray<LinearMotionData>();
        // IndexOf returns -1 if no record is null. A missing table is allowed, but a null record
        // isn't, because EndTable accesses the last record without a check.
        if (table is not null && Array.IndexOf(table, null) >= 0)
            throw new InvalidDataException("Empty record of straight-line motion in the description");
        return table!;
    }

    /// <summary>
    /// Separate from ReadBody, because the description of the analyzer lies between the two groups.
    /// </summary>
    private void ReadPenalties(SerializationReader reader)
    {
        _autoSteeringControlMaxPenaltyCoefficient = reader.ReadFinite();
        _stabilityAssistanceMaxPenaltyCoefficient = reader.ReadFinite();
    }

    /// <summary>
    /// Used for the block of a single mode and also for the content that wraps the blocks of all
    /// modes.
    /// </summary>
    protected static byte[] Write(Action<SerializationWriter> write)
    {
        using var stream = new MemoryStream();
        using var writer = new SerializationWriter(stream, true, -1);
        write(writer);
        // Must run after the last value is written and before the bytes are copied, or the
        // returned array would lack the updated header.
        writer.UpdateHeader();
        return stream.ToArray();
    }
}
