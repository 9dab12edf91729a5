/*
 * Declares a marker attribute for fields and a container whose methods do nothing.
 */
namespace HoardQuest.Engine.Injection;
[AttributeUsage(AttributeTargets.Field)] public sealed class InjectAttribute : Attribute { }
public sealed class Container : IDisposable { public void Inject(object o, params object[] x) { } public void Dispose() { } }
