using System.Text.Json.Serialization;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>A payment whose goods haven't been handed over yet.</summary>
internal sealed record Payment(string Player, string Transaction, string Product, long? Amount, int Cents);

[JsonSerializable(typeof(Payment[]))]
internal sealed partial class PaymentTypes : JsonSerializerContext;
