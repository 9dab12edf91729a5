/*
 * Mirrors the nesting of the JSON. AndroidGoogleServicesGenerator fills the records and serializes
 * them with a snake-case policy, so renaming a property renames its key: MobilesdkAppId becomes
 * mobilesdk_app_id, but MobileSdkAppId would become mobile_sdk_app_id.
 */
using System.Text.Json.Serialization;

namespace HoardQuest.AssetBuilder.Android;

/// <summary>The file "google-services.json", from which the tools for Android learn the cloud project of an app.</summary>
public sealed record AndroidGoogleServicesJsonData(string ConfigurationVersion, ClientData[] Client, ProjectInfo ProjectInfo);

public sealed record ClientData(ClientInfo ClientInfo, AuthClientData[] OauthClient, ApiKey[] ApiKey, Services Services);

public sealed record ClientInfo(string MobilesdkAppId, AndroidClientInfo AndroidClientInfo);

public sealed record AndroidClientInfo(string PackageName);

/// <summary>
/// Clients are held in arrays of this base type. The attribute makes the serializer write
/// AndroidInfo for the derived ones too; without it that part would silently be lost.
/// </summary>
[JsonDerivedType(typeof(AdvancedAuthClientData))]
public record AuthClientData(string ClientId, int ClientType);

public sealed record AdvancedAuthClientData(string ClientId, int ClientType, AndroidInfo AndroidInfo)
    : AuthClientData(ClientId, ClientType);

public sealed record AndroidInfo(string PackageName, string CertificateHash);

public sealed record ApiKey(string CurrentKey);

public sealed record Services(AppInviteService AppinviteService);

public sealed record AppInviteService(AuthClientData[] OtherPlatformOauthClient);

public sealed record ProjectInfo(string ProjectNumber, string? FirebaseUrl, string ProjectId, string StorageBucket);
