namespace HoardQuest.Engine.Injection;
public sealed class Container : IDisposable { public void Inject(object o, params object[] x) { } public void Dispose() { } }
