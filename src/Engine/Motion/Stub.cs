/*
 * Declares an existence check and the Motions object each Tween is constructed with.
 */
namespace HoardQuest.Engine.Motion;
public interface IExisting { bool Exists { get; } }
public sealed class Motions { public Action<Exception>? Failed { get; set; } public void Update(float a, float b) { } public void KillAll() { } }
