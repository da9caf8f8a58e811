using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

public static partial class Physics
{
    private static bool _isWarmedUp;

    /// <summary>
    /// Compiles the collision code in advance, by simulating two boxes on a worker thread. Otherwise, the first contact of two cars would interrupt
    /// the race.
    /// </summary>
    private static void WarmUp()
    {
        if (_isWarmedUp || !GameLoop.Options.HasWindow)
            return;
        _isWarmedUp = true;
        Task.Run(static () =>
        {
            using var world = new World { SolveMode = SolveMode.Deterministic };
            for (int i = 0; i < 2; i++)
            {
                Jitter2.Dynamics.RigidBody box = world.CreateRigidBody();
                box.AddShape(new BoxShape(1f));
                box.Position = new JVector(i * 0.9f, 0f, 0f);
            }
            for (int i = 0; i < 3; i++)
                world.Step((float)Clock.FixedStep, multiThread: false);
        });
    }
}
