using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The main thread of the vehicles, and settings that apply to all of them.</summary>
public static class Common
{
    /// <summary>
    /// Whether driving and braking forces act near the centre of mass instead of where the tyres touch the ground. All cars are tuned for this.
    /// </summary>
    public static bool HasMassTransferBug = true;

    /// <summary>Whether vehicles that are being measured behave as if <see cref="HasMassTransferBug"/> were true, even if it is false.</summary>
    public static bool HasMassTransferBugOnlyInDataExtractor = true;

    /// <summary>Registers types for the serialisation of vehicle descriptions.</summary>
    static Common()
    {
        StreamTypes.Register<LinearMotionData>();
        SerializationWriter.TypeSurrogates.Add(new SerializationTypeSurrogate());
    }

    public static Thread? MainThread { get; private set; }

    /// <summary>Makes the calling thread the main one.</summary>
    public static void Initialize() => MainThread = Thread.CurrentThread;

    /// <summary>Returns whether the calling thread is the main thread. The main thread counts as a worker while it runs a worker's code.</summary>
    public static bool IsOnMainThread() => Thread.CurrentThread == MainThread && !global::Engine.MainThread.IsActingAsWorker;
}
