using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Motion;

/// <summary>A way through space, walked at an even pace.</summary>
public interface IPath
{
    float Length { get; }

    /// <summary>The point after this share of the length, from 0 to 1.</summary>
    Vector3 At(float share);
}
