using R3;

namespace HoardQuest.Game.Foundation.Async;

/// <summary>Tells its subscribers of every set, also of a value that equals the last one.</summary>
public sealed class AlwaysNotifying<T>(T value) : ReactiveProperty<T>(value, equalityComparer: null);
