namespace Zorvik.Vehicle;

/// <summary>Reads ghosts. In ghosts from older versions, the class Ghost still has its former full name, Zorvik.Vehicle.Ghost.</summary>
internal sealed class GhostSerializer() : DtdSerializer(new GhostBinder())
{
    private sealed class GhostBinder : DtdReflectionBinder
    {
        public override Type? GetBindTypeByFullName(DtdType type) =>
            type is { Name: nameof(Ghost), NameSpace: $"{nameof(Zorvik)}.{nameof(Vehicle)}" }
                ? typeof(Ghost)
                : base.GetBindTypeByFullName(type);
    }
}
