using System.Diagnostics.CodeAnalysis;

namespace Engine;

public static class OwnerExtensions
{
    extension([NotNullWhen(true)] Owner? owner)
    {
        /// <summary>True for a routine, tween or tutorial that hasn't ended yet. False for null.</summary>
        public bool IsRunning => owner is { Ended: false };
    }
}
