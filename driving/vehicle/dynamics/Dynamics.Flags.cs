namespace Zorvik.Vehicle;

public abstract partial class Dynamics
{
    /// <summary>Bits of the flags, as stored by replays and rewinding.</summary>
    private enum Flag
    {
        IsInstantiated = 0,
        IsInitialized = 1,
        IsStarted = 2,
        IsAutomatic = 3,
        HasAutoControlEnabled = 4,
        IsAiBehaviourDisabled = 5,
        IsBrakingControlForced = 6,
        HasCollision = 7,
        IsOpponentCollisionIgnored = 8,
        IsGroundCollisionIgnored = 9,
        IsWallCollisionIgnored = 10,
        HasRigidBodyCollision = 11,
        IsControlledRemotely = 12,
        IsRemoteControlLost = 13,
        HasDataExtracted = 14,
        IsEngineControlForced = 15,
        IsFakeSimulationEnabled = 16,
        AreFxEventsRaised = 17,
        IsHero = 18,
        IsVillain = 19,
        IsHidden = 20,
        HasJumpAhead = 21,
        IsJumping = 22,
        IsLanding = 23,
        IsMotionAppliedToRigidBody = 24,
        IsLockMotionDisabled = 25,
        IsMotionLockedPreviousUpdate = 26,
        IsMotionLocked = 27,
        IsMotionLockedNextUpdate = 28,
        IsMotionValid = 29,
        IsMovingSlowly = 30,
        IsMovingVerySlowly = 31,
        IsMovingIncoherently = 32,
        IsMultiThreadingDisabled = 33,
        HasObstacleAhead = 34,
        HasObstacleBehind = 35,
        IsOverlappingOpponent = 36,
        IsPartBreakingDisabled = 37,
        AreReplayEventsRaised = 38,
        IsSimulationDisabled = 39,
        IsSimulationPaused = 40,
        IsSimulationModeLocked = 41,
        IsStateLocked = 42,
        IsSteeringControlReversible = 43,
        IsSteeringControlReversed = 44,
        HasTurnAhead = 45,
        HasVisibilityChanged = 46,
        IsHonking = 47,
    }

    private readonly BitArray64 _flags = new();

    private bool Has(Flag flag) => _flags.GetBit(1UL << (int)flag);

    private void Set(Flag flag, bool value) => _flags.SetBit(1UL << (int)flag, value);

    /// <summary>Sets a flag. Returns whether it has changed.</summary>
    private bool Change(Flag flag, bool value)
    {
        if (Has(flag) == value)
            return false;
        Set(flag, value);
        return true;
    }

    public bool IsInstantiated
    {
        get => Has(Flag.IsInstantiated);
        private set => Set(Flag.IsInstantiated, value);
    }

    public bool IsInitialized
    {
        get => Has(Flag.IsInitialized);
        protected set => Set(Flag.IsInitialized, value);
    }

    public bool IsStarted
    {
        get => Has(Flag.IsStarted);
        private set => Set(Flag.IsStarted, value);
    }

    public bool IsAutomatic
    {
        get => Has(Flag.IsAutomatic);
        set => Set(Flag.IsAutomatic, value);
    }

    public bool HasAutoControlEnabled
    {
        get => Has(Flag.HasAutoControlEnabled);
        internal set => Set(Flag.HasAutoControlEnabled, value);
    }

    public bool IsAiBehaviourDisabled
    {
        get => Has(Flag.IsAiBehaviourDisabled);
        set => Set(Flag.IsAiBehaviourDisabled, value);
    }

    public bool IsBrakingControlForced
    {
        get => Has(Flag.IsBrakingControlForced);
        set => Set(Flag.IsBrakingControlForced, value);
    }

    public bool IsOpponentCollisionIgnored
    {
        get => Has(Flag.IsOpponentCollisionIgnored);
        set => Set(Flag.IsOpponentCollisionIgnored, value);
    }

    public bool IsGroundCollisionIgnored
    {
        get => Has(Flag.IsGroundCollisionIgnored);
        set => Set(Flag.IsGroundCollisionIgnored, value);
    }

    public bool IsWallCollisionIgnored
    {
        get => Has(Flag.IsWallCollisionIgnored);
        set => Set(Flag.IsWallCollisionIgnored, value);
    }

    public bool IsRemoteControlLost
    {
        get => Has(Flag.IsRemoteControlLost);
        set => Set(Flag.IsRemoteControlLost, value);
    }

    public bool HasDataExtracted
    {
        get => Has(Flag.HasDataExtracted);
        set => Set(Flag.HasDataExtracted, value);
    }

    public bool IsEngineControlForced
    {
        get => Has(Flag.IsEngineControlForced);
        set => Set(Flag.IsEngineControlForced, value);
    }

    public bool IsFakeSimulationEnabled
    {
        get => Has(Flag.IsFakeSimulationEnabled);
        set => Set(Flag.IsFakeSimulationEnabled, value);
    }

    public bool IsHidden
    {
        get => Has(Flag.IsHidden);
        set => Set(Flag.IsHidden, value);
    }

    public bool IsMotionAppliedToRigidBody
    {
        get => Has(Flag.IsMotionAppliedToRigidBody);
        set => Set(Flag.IsMotionAppliedToRigidBody, value);
    }

    public bool IsLockMotionDisabled
    {
        get => Has(Flag.IsLockMotionDisabled);
        set => Set(Flag.IsLockMotionDisabled, value);
    }

    public bool IsMotionLockedPreviousUpdate
    {
        get => Has(Flag.IsMotionLockedPreviousUpdate);
        private set => Set(Flag.IsMotionLockedPreviousUpdate, value);
    }

    public bool IsMotionLocked
    {
        get => Has(Flag.IsMotionLocked);
        private set => Set(Flag.IsMotionLocked, value);
    }

    public bool IsMotionLockedNextUpdate
    {
        get => Has(Flag.IsMotionLockedNextUpdate);
        set => Set(Flag.IsMotionLockedNextUpdate, value);
    }

    public bool IsMotionValid
    {
        get => Has(Flag.IsMotionValid);
        set => Set(Flag.IsMotionValid, value);
    }

    public bool IsMovingSlowly
    {
        get => Has(Flag.IsMovingSlowly);
        set => Set(Flag.IsMovingSlowly, value);
    }

    public bool IsMovingVerySlowly
    {
        get => Has(Flag.IsMovingVerySlowly);
        set => Set(Flag.IsMovingVerySlowly, value);
    }

    public bool IsMovingIncoherently
    {
        get => Has(Flag.IsMovingIncoherently);
        set => Set(Flag.IsMovingIncoherently, value);
    }

    public bool IsMultiThreadingDisabled
    {
        get => Has(Flag.IsMultiThreadingDisabled);
        set => Set(Flag.IsMultiThreadingDisabled, value);
    }

    public bool HasObstacleAhead
    {
        get => Has(Flag.HasObstacleAhead);
        set => Set(Flag.HasObstacleAhead, value);
    }

    public bool HasObstacleBehind
    {
        get => Has(Flag.HasObstacleBehind);
        set => Set(Flag.HasObstacleBehind, value);
    }

    public bool IsOverlappingOpponent
    {
        get => Has(Flag.IsOverlappingOpponent);
        set => Set(Flag.IsOverlappingOpponent, value);
    }

    public bool IsPartBreakingDisabled
    {
        get => Has(Flag.IsPartBreakingDisabled);
        set => Set(Flag.IsPartBreakingDisabled, value);
    }

    public bool AreReplayEventsRaised
    {
        get => Has(Flag.AreReplayEventsRaised);
        set => Set(Flag.AreReplayEventsRaised, value);
    }

    public bool IsSimulationModeLocked
    {
        get => Has(Flag.IsSimulationModeLocked);
        set => Set(Flag.IsSimulationModeLocked, value);
    }

    public bool IsStateLocked
    {
        get => Has(Flag.IsStateLocked);
        set => Set(Flag.IsStateLocked, value);
    }

    public bool IsSteeringControlReversible
    {
        get => Has(Flag.IsSteeringControlReversible);
        set => Set(Flag.IsSteeringControlReversible, value);
    }

    public bool HasVisibilityChanged
    {
        get => Has(Flag.HasVisibilityChanged);
        set => Set(Flag.HasVisibilityChanged, value);
    }

    public bool IsVisible
    {
        get => !IsHidden;
        set => IsHidden = !value;
    }

    public bool IsOpponent => !IsHero;

    /// <summary>Whether this is the local player's vehicle.</summary>
    public bool IsHero
    {
        get => Has(Flag.IsHero);
        set
        {
            Set(Flag.IsHero, value);
            HasHeroStateChanged();
        }
    }

    /// <summary>Whether this is the player's rival in a duel.</summary>
    public bool IsVillain
    {
        get => Has(Flag.IsVillain);
        set
        {
            Set(Flag.IsVillain, value);
            TryRaiseEvent(EventType.VillainStateChanged, true);
        }
    }

    /// <summary>Whether a player on another device controls the vehicle.</summary>
    public bool IsControlledRemotely
    {
        get => Has(Flag.IsControlledRemotely);
        set
        {
            Set(Flag.IsControlledRemotely, value);
            CopyManagerCoefficients();
        }
    }

    public bool HasJumpAhead
    {
        get => Has(Flag.HasJumpAhead);
        set
        {
            if (Change(Flag.HasJumpAhead, value))
                TryRaiseEvent(EventType.JumpAhead, true);
        }
    }

    public bool HasTurnAhead
    {
        get => Has(Flag.HasTurnAhead);
        set
        {
            if (Change(Flag.HasTurnAhead, value))
                TryRaiseEvent(EventType.TurnAhead, true);
        }
    }

    public bool IsJumping
    {
        get => Has(Flag.IsJumping);
        set
        {
            if (Change(Flag.IsJumping, value))
                TryRaiseEvent(value ? EventType.StartJumping : EventType.StopJumping, true);
        }
    }

    public bool IsLanding
    {
        get => Has(Flag.IsLanding);
        set
        {
            if (Change(Flag.IsLanding, value))
                TryRaiseEvent(value ? EventType.StartLanding : EventType.StopLanding, true);
        }
    }

    public bool IsHonking
    {
        get => Has(Flag.IsHonking);
        set
        {
            if (Change(Flag.IsHonking, value))
                TryRaiseEvent(value ? EventType.StartHonking : EventType.StopHonking, true);
        }
    }

    public bool AreFxEventsRaised
    {
        get => Has(Flag.AreFxEventsRaised);
        set
        {
            if (Change(Flag.AreFxEventsRaised, value))
                TryRaiseEvent(value ? EventType.StartFxEvents : EventType.StopFxEvents, true);
        }
    }

    public bool IsSimulationDisabled
    {
        get => Has(Flag.IsSimulationDisabled);
        set
        {
            Set(Flag.IsSimulationDisabled, value);
            if (!value)
                UpdateSimulationUpdateTimer();
        }
    }

    public bool IsSimulationPaused
    {
        get => Has(Flag.IsSimulationPaused);
        private set
        {
            Set(Flag.IsSimulationPaused, value);
            if (!value)
                UpdateSimulationUpdateTimer();
        }
    }

    /// <summary>Whether the steering is mirrored. Only possible if <see cref="IsSteeringControlReversible"/> is true.</summary>
    public bool IsSteeringControlReversed
    {
        get => Has(Flag.IsSteeringControlReversed);
        set => Set(Flag.IsSteeringControlReversed, value && IsSteeringControlReversible);
    }
}
