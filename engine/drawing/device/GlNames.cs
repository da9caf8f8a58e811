/*
 * Ties the lifetime of OpenGL objects to that of their C# wrappers. The finalizer and Free of a
 * GlName only put its kind and number into the device's queue; DeletePending, which BeginFrame
 * calls, does the deleting. This detour is needed because finalizers run on a thread of their own,
 * where the OpenGL context isn't current.
 */
using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Engine;

internal enum GlKind
{
    Buffer,
    VertexArray,
    Texture,
    RenderBuffer,
    Program,
}

/// <summary>
/// Refers to an OpenGL object by its name, a number. When this instance is garbage collected, the main thread deletes the OpenGL object.
/// </summary>
internal class GlName(GlDevice device, GlKind kind, uint name)
{
    public readonly GlDevice Device = device;
    public readonly uint Name = name;

    ~GlName() => Device.PendingDeletes.Enqueue((kind, Name));

    public void Free()
    {
        Device.PendingDeletes.Enqueue((kind, Name));
        // Without this, the finalizer would queue the number again, and the second deletion could
        // hit a newer object that was given the same number.
        GC.SuppressFinalize(this);
    }
}

internal sealed partial class GlDevice
{
    internal readonly ConcurrentQueue<(GlKind Kind, uint Name)> PendingDeletes = new();

    /// <summary>Deletes the OpenGL objects that were released since the last call.</summary>
    private void DeletePending()
    {
        while (PendingDeletes.TryDequeue(out (GlKind Kind, uint Name) thing))
        {
            switch (thing.Kind)
            {
                case GlKind.Buffer:
                    _gl.DeleteBuffer(thing.Name);
                    break;
                case GlKind.VertexArray:
                    _gl.DeleteVertexArray(thing.Name);
                    break;
                case GlKind.Texture:
                    DeleteFramebuffers(thing.Name);
                    // OpenGL unbinds a deleted texture, so the cached bindings must follow.
                    // Otherwise a new texture with the same number would seem to be bound already.
                    for (int unit = 0; unit < _boundTextures.Length; unit++)
                        if (_boundTextures[unit] == thing.Name)
                            _boundTextures[unit] = 0;
                    _gl.DeleteTexture(thing.Name);
                    break;
                case GlKind.RenderBuffer:
                    DeleteFramebuffers(thing.Name);
                    _gl.DeleteRenderbuffer(thing.Name);
                    break;
                case GlKind.Program:
                    _gl.DeleteProgram(thing.Name);
                    break;
            }
        }
    }
}
