using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The vehicles' main thread and switches for all of them.</summary>
public static class Common
{
    /// <summary>Tyre impulses act at the hub instead of the contact point. Car data is tuned for it.</summary>
    public static bool HasMassTransferBug = true;

    /// <summary>Tyre impulses act at the hub only in vehicles that are measured.</summary>
    public static bool HasMassTransferBugOnlyInDataExtractor = true;

    /// <summary>Vehicle descriptions hold records of straight-line motion.</summary>
    static Common()
    {
        StreamTypes.Register<LinearMotionData>();
        SerializationWriter.TypeSurrogates.Add(new SerializationTypeSurrogate());
    }

    public static Thread? MainThread { get; private set; }

    /// <summary>The calling thread is the main one from now on.</summary>
    public static void Initialize() => MainThread = Thread.CurrentThread;

    /// <summary>Whether this is the main thread. Not while it acts as a worker: a step has to do the same wherever it runs.</summary>
    public static bool IsOnMainThread() => Thread.CurrentThread == MainThread && !global::Engine.MainThread.IsActingAsWorker;
}
