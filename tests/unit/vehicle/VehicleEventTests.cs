/*
 * Checks how a cart delivers events to its listeners, above all events raised on another thread.
 * OnWorker returns only when its thread has ended, so the events are pending by then, and
 * StepFrames delivers them on the main thread. RecordEvent collects what arrives in _received, and
 * the assertions compare its order and length. Two tests start their own thread instead, because
 * the main thread must work at the same time.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class VehicleEventTests : EngineTest
{
    private readonly List<EventType> _received = [];

    [Fact]
    public void EventsFromWorkerAreRaisedInOrderOnMainThread()
    {
        Cart cart = Cart.Make();
        cart.EventHandler += RecordEvent;
        // Adding the same method again has no effect: three raised events give three entries, not
        // six, and the one removal below ends delivery.
        cart.EventHandler += RecordEvent;
        OnWorker(() =>
        {
            cart.TryRaiseEvent(EventType.JumpAhead, true);
            cart.TryRaiseEvent(EventType.Invalid, true);
            cart.TryRaiseEvent(EventType.JumpAhead, true);
        });
        Assert.Empty(_received);
        cart.UseUpdateCallbacks = false;
        StepFrames(1);
        Assert.Equal([EventType.JumpAhead, EventType.Invalid, EventType.JumpAhead], _received);
        cart.EventHandler -= RecordEvent;
        cart.TryRaiseEvent(EventType.JumpAhead, true);
        Assert.Equal(3, _received.Count);
    }

    [Fact]
    public void FailingListenerDoesNotStopOtherListeners()
    {
        Cart cart = Cart.Make();
        cart.UseUpdateCallbacks = false;
        int warnings = 0;
        void Count(string message, string stack, LogLevel level) => warnings += message == "Cart - RaiseEvents exception: oh" ? 1 : 0;
        Log.Written += Count;
        // The throwing listener is added before RecordEvent, so JumpAhead in the recorded list
        // shows that the exception ends only this listener's call.
        cart.EventHandler += (_, eventType) =>
        {
            if (eventType == EventType.JumpAhead)
                throw new InvalidOperationException("oh");
        };
        cart.EventHandler += RecordEvent;
        OnWorker(() =>
        {
            cart.TryRaiseEvent(EventType.JumpAhead, true);
            cart.TryRaiseEvent(EventType.TurnAhead, true);
        });
        StepFrames(1);
        Log.Written -= Count;
        Assert.Equal([EventType.JumpAhead, EventType.TurnAhead], _received);
        Assert.Equal(1, warnings);
    }

    // The worker holds the vehicle's lock while it raises events. The listener on the main thread needs the same lock. This must not cause a
    // deadlock.
    [Fact]
    public void ListenerCanPauseVehicleWithoutDeadlock()
    {
        Cart cart = Cart.Make();
        cart.UseUpdateCallbacks = false;
        cart.EventHandler += (_, eventType) =>
        {
            if (eventType == EventType.SimulationUpdate)
                cart.PauseSimulation(false);
        };
        bool isDone = false;
        var worker = new Thread(() =>
        {
            try
            {
                for (int i = 0; i < 5000; i++)
                    cart.UpdateSimulation();
                isDone = true;
            }
            catch (ThreadInterruptedException)
            {
                // The interruption releases the vehicle's lock, so that the main thread can continue.
            }
        });
        worker.Start();
        // After one minute the interrupt wakes a worker that is stuck waiting for the lock. It
        // ends without setting isDone, and the test fails with a message instead of hanging.
        using var limit = new Timer(_ => worker.Interrupt(), null, TimeSpan.FromMinutes(1), Timeout.InfiniteTimeSpan);
        // Frames must run while the worker does, because they deliver its pending events to the
        // listener.
        while (worker.IsAlive)
            StepFrames(1);
        Assert.True(isDone, "both waited for each other");
    }

    /// <summary>
    /// The same object is raised three times before a frame runs, with 200, 400 and 600 as its
    /// speed. The listener is called once and reads 399, so it sees a later state of the object,
    /// limited to 399, and not the first value.
    /// </summary>
    [Fact]
    public void RepeatedUseOfPendingEventDataRaisesOneEvent()
    {
        Cart cart = Cart.Make();
        cart.UseUpdateCallbacks = false;
        var speeds = new List<float>();
        cart.FxEventHandler += (_, data) => speeds.Add(((AeroEventArgs)data).AbsVelocityInKmph);
        var aero = new AeroEventArgs();
        Assert.False(cart.TryRaiseFxEvent(aero, true));
        cart.AreFxEventsRaised = true;
        OnWorker(() =>
        {
            for (int i = 1; i <= 3; i++)
            {
                aero.AbsVelocityInKmph = i * 200f;
                cart.TryRaiseFxEvent(aero, true);
            }
        });
        StepFrames(1);
        Assert.Equal([399f], speeds);
    }

    [Fact]
    public void ManyPendingCheckpointEventsAreAllRaised()
    {
        Cart cart = Cart.Make();
        var crossed = new List<int>();
        cart.CheckpointCrossedEventHandler += (_, data) => crossed.Add(data.CheckpointIndex);
        // Pending events need separate data, because one shared object would report the last
        // index, 14, fifteen times. The second round checks that the first delivery leaves nothing
        // behind that repeats or blocks events.
        for (int round = 0; round < 2; round++)
        {
            for (int i = 0; i < 15; i++)
                cart.RaiseCheckpointCrossedEvent(false, 0f, 3, 0, i, 0f, false, false, i + 1, false, false, i);
            StepFrames(1);
        }
        Assert.Equal([.. Enumerable.Range(0, 15), .. Enumerable.Range(0, 15)], crossed);
    }

    [Fact]
    public void VehicleFlagsRaiseEventsOnlyOnChange()
    {
        Cart cart = Cart.Make();
        cart.EventHandler += RecordEvent;
        // The second pass sets values that already hold, so the four flags give four events
        // instead of eight.
        for (int i = 0; i < 2; i++)
        {
            cart.IsJumping = true;
            cart.IsHonking = true;
            cart.AreFxEventsRaised = true;
            cart.HasTurnAhead = true;
        }
        cart.IsJumping = false;
        // Neither this flag nor the end of honking adds an entry, so only StopJumping and Update
        // follow the first four.
        cart.HasDataExtracted = true;
        cart.IsHonking = false;
        Assert.True(cart.TryRaiseEvent(EventType.Update, true));
        Assert.Equal(
            [
                EventType.StartJumping,
                EventType.StartHonking,
                EventType.StartFxEvents,
                EventType.TurnAhead,
                EventType.StopJumping,
                EventType.Update,
            ],
            _received
        );
    }

    [Fact]
    public void VehicleFlagsCanBeSetFromTwoThreads()
    {
        Cart cart = Cart.Make();
        var worker = new Thread(() =>
        {
            for (int i = 0; i < 200000; i++)
                cart.HasObstacleAhead = i % 2 == 0;
            // The loop ends with i = 199999, which sets false, so this last write makes the
            // expected final value true.
            cart.HasObstacleAhead = true;
        });
        worker.Start();
        int lost = 0;
        while (worker.IsAlive)
        {
            // Only this thread writes IsHidden, so reading back a different value means that the
            // worker's write to the other flag overwrote it.
            cart.IsHidden = true;
            if (!cart.IsHidden)
                lost++;
            cart.IsHidden = false;
            if (cart.IsHidden)
                lost++;
        }
        Assert.Equal(0, lost);
        Assert.True(cart.HasObstacleAhead);
    }

    private void RecordEvent(object sender, EventType eventType) => _received.Add(eventType);

    private static void OnWorker(Action work)
    {
        var worker = new Thread(() => work());
        worker.Start();
        worker.Join();
    }
}
