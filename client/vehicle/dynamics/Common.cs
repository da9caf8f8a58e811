using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The main thread of the vehicles, and settings that apply to all of them.</summary>
public static class Common
{
    /// <summary>
    /// Whether the longitudinal impulses of tyres act near the centre of mass instead of at the contact point. The cars' data is tuned for this.
    /// </summary>
    public static bool HasMassTransferBug = true;

    /// <summary>
    /// Whether the longitudinal impulses of tyres act near the centre of mass in vehicles that are being measured, even if
    /// <see cref="HasMassTransferBug"/> is false.
    /// </summary>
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

    /// <summary>
    /// Returns whether the calling thread is the main thread. Returns false while the main thread runs a worker's code, because a simulation step
    /// must behave the same on every thread.
    /// </summary>
    public static bool IsOnMainThread() => Thread.CurrentThread == MainThread && !global::Engine.MainThread.IsActingAsWorker;
}
