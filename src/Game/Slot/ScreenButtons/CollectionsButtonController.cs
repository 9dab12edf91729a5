/*
 * Passes clicks on and, from its creation, keeps the badge in step with the number the collections
 * model reports.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.PetsCollections.Collections;
using R3;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>Leads to the albums, and counts the full ones whose reward the player hasn't taken yet.</summary>
public sealed class CollectionsButtonController : RoundButton
{
    [Inject(Optional = true)] private readonly ICombinedCollectionsModel? _collectionsModel;

    public CollectionsButtonController()
        : base(RoundStyle.OnFoot.Silent, new(330, 1692), Texts.NavCardsCaption, Pictures.IconCollections) =>
        Button.Clicked += () => OnClick?.Invoke();

    public event Action? OnClick;

    /// <summary>
    /// Without a bound model nothing is subscribed and no badge is set here.
    /// </summary>
    protected override void Created() => _collectionsModel?.CollectedCollections.Subscribe(Count).AddTo(Lifetime);

    /// <summary>
    /// At zero the badge goes away instead of showing a 0.
    /// </summary>
    private void Count(int collected) => Badge = collected > 0 ? collected.ToString(CultureInfo.InvariantCulture) : null;
}
