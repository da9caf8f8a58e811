/*
 * Walks down the drivetrain: each step handles the shaft's own two anchors and hands over to the
 * output mechanism, which can continue into shafts of its own. Velocities going down are copied
 * before that call, and velocities going up after it, so the order of the lines sets the
 * direction. Without an output mechanism, the walk ends here. Each read has to follow the order of
 * its matching write.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Passes recursive operations on to the mechanism at the shaft's output.</summary>
public sealed partial class Shaft
{
    /// <summary>
    /// A shaft with nothing at its output is invalid.
    /// </summary>
    public bool IsValidRec() => OutputMechanism is { } mechanism && mechanism.IsValidRec();

    public void UpdateRec(float deltaTime) => OutputMechanism?.UpdateRec(deltaTime);

    public float GetHubRadiusRec() => OutputMechanism?.GetHubRadiusRec() ?? 0f;

    public void StartRec()
    {
        ClearVelocity();
        OutputMechanism?.StartRec();
    }

    public void ClearVelocityRec()
    {
        ClearVelocity();
        OutputMechanism?.ClearVelocityRec();
    }

    public void UpdateInputVelocityRec()
    {
        // The mechanism below goes first, so that its new velocity is already at the output anchor
        // when it is copied up.
        OutputMechanism?.UpdateInputVelocityRec();
        UpdateInputVelocity();
    }

    public void UpdateOutputVelocityRec()
    {
        UpdateOutputVelocity();
        OutputMechanism?.UpdateOutputVelocityRec();
    }

    /// <summary>
    /// Goes down and back up. If the upper end has 50 rad/s, the lower one gets 50; if the
    /// mechanism then leaves 48 there, the upper end ends at 48 too.
    /// </summary>
    public void PostSetMotionRec()
    {
        UpdateOutputVelocity();
        OutputMechanism?.PostSetMotionRec();
        UpdateInputVelocity();
    }

    public void PostSetLiteMotionRec(float deltaTime)
    {
        UpdateOutputVelocity();
        OutputMechanism?.PostSetLiteMotionRec(deltaTime);
        UpdateInputVelocity();
    }

    public void DestroyRec()
    {
        _inputShaftAnchor.Destroy();
        if (_outputShaftAnchor is not { } output)
            return;
        // Cleared before the recursion, so a repeated call returns above. The mechanism is reached
        // through the local variable, because OutputMechanism is null from here on.
        _outputShaftAnchor = null;
        output.Mechanism.DestroyRec();
        output.Destroy();
    }

    public void SerializeDescriptionRec(SerializationWriter writer)
    {
        writer.Write(_inertia);
        writer.Write(_ratio);
        _inputShaftAnchor.SerializeDescription(writer);
        // Nothing records whether this anchor exists, so the reader needs a shaft with the same
        // connections.
        _outputShaftAnchor?.SerializeDescription(writer);
        OutputMechanism?.SerializeDescriptionRec(writer);
    }

    public void DeserializeDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        OutputMechanism?.DeserializeDescriptionRec(reader);
    }

    public void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        OutputMechanism?.DeserializeOutdatedDescriptionRec(reader);
    }

    public void PostDeserializeDescriptionRec() => OutputMechanism?.PostDeserializeDescriptionRec();

    public void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start InputShaftAnchor -----");
        _inputShaftAnchor.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End InputShaftAnchor ------");
        fileWriter.WriteLine("----- Start OutputShaftAnchor -----");
        _outputShaftAnchor?.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End OutputShaftAnchor ------");
        OutputMechanism?.WriteDescriptionFileRec(fileWriter);
    }

    public void SerializeVariablesRec(SerializationWriter writer)
    {
        // Unlike in the description, the anchors come before the shaft's own values.
        _inputShaftAnchor.SerializeVariables(writer);
        _outputShaftAnchor?.SerializeVariables(writer);
        writer.Write(_inertia);
        writer.Write(_invInertia);
        writer.Write(_ratio);
        OutputMechanism?.SerializeVariablesRec(writer);
    }

    public void DeserializeVariablesRec(SerializationReader reader)
    {
        _inputShaftAnchor.DeserializeVariables(reader);
        _outputShaftAnchor?.DeserializeVariables(reader);
        // Sets the fields directly, because the inverse was recorded too. The Inertia setter would
        // calculate it again.
        _inertia = reader.ReadSingle();
        _invInertia = reader.ReadSingle();
        _ratio = reader.ReadSingle();
        OutputMechanism?.DeserializeVariablesRec(reader);
    }

    public void PostDeserializeVariablesRec() => OutputMechanism?.PostDeserializeVariablesRec();

    private void ClearVelocity()
    {
        // Also marks both ends as not controlled from below.
        _inputShaftAnchor.ClearVelocity();
        _outputShaftAnchor?.ClearVelocity();
    }

    private void DeserializeDescription(SerializationReader reader)
    {
        // Uses the property, because the description has no inverse: an inertia of 4 sets it to
        // 0.25, and 0 is raised to Epsilon first.
        Inertia = reader.ReadInRange(0f, 1e6f);
        _ratio = reader.ReadFinite();
        _inputShaftAnchor.DeserializeDescription(reader);
        _outputShaftAnchor?.DeserializeDescription(reader);
    }
}
