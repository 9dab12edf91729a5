/*
 * Presents what is new at the slot machine, and the present for signing in with Facebook.
 * UnlockPage holds the common course: it is due only in the slot machine's sector, opens a window
 * with what CreateThing returns, and runs GoOn once that window has closed. Its subclasses supply
 * the condition, the thing and what follows. IsOver links the pages in order: the raid page makes
 * way for the bet, the bet for the collections and the Facebook page, and the collections for the
 * pet. Collections and pets also wait for a village level.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.TutorialPages.Collections;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>Something new has come to the slot machine.</summary>
public abstract class UnlockPage(string id, TextKey title, TextKey text) : Lesson(id)
{
    [Inject] private readonly ICameraMovementController _screens = null!;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;
    [Inject] private readonly IVillageModel _village = null!;

    /// <summary>
    /// TutorialGuide asks this again at every look, about four times a second, so it should stay
    /// cheap and change nothing. Subclasses state their own condition in IsNext and needn't check
    /// the sector.
    /// </summary>
    public override bool IsDue => _screens.CurrentSectorName == ChunksSettings.SlotGame && IsNext;

    /// <summary>
    /// This page starts with a window, so TutorialGuide keeps the screen dark if another window has
    /// closed just before.
    /// </summary>
    public override bool BeginsDark => true;

    protected abstract bool IsNext { get; }

    [Inject] protected IAnalyticsController Analytics { get; private set; } = null!;

    [Inject] protected ISettingsRepository Settings { get; private set; } = null!;

    protected SlotGameSkin Skin => _machine.Value.View.SlotGameSkin;

    protected int VillageLevel => _village.Level;

    protected abstract Node CreateThing();

    /// <summary>Called when the player has read about what is new.</summary>
    protected virtual Task GoOn(LessonView view) => Task.CompletedTask;

    /// <summary>
    /// CreateThing runs before the window opens and GoOn only after it has closed, which is why
    /// subclasses log their start event in the one and their finish event in the other. If Tell
    /// throws, GoOn is skipped and no finish is logged.
    /// </summary>
    protected override async Task Teach(LessonView view)
    {
        await Container.Create<UnlockMessage>().Tell(view, new(title, text, CreateThing()));
        await GoOn(view);
    }
}

public sealed class BetXTutorialPage() : UnlockPage(TutorialPageKey, Texts.TutorialBetTitle, Texts.TutorialBetText)
{
    public const string TutorialPageKey = "bet_x";

    protected override bool IsNext => IsOver(RaidTutorialPage.TutorialPageKey);

    protected override Node CreateThing()
    {
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartBET);
        return new BetHint();
    }

    protected override Task GoOn(LessonView view)
    {
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishBET);
        return Task.CompletedTask;
    }
}

public sealed class UnlockCollectionsTutorialPage() : UnlockPage(TutorialPageKey, Texts.TutorialAlbumsTitle, Texts.TutorialAlbumsText)
{
    public const string TutorialPageKey = "unlock_collections";

    /// <summary>
    /// The level counts from the necessary one on: if the setting is 3, a village at level 3
    /// qualifies and one at level 2 doesn't.
    /// </summary>
    protected override bool IsNext =>
        IsOver(BetXTutorialPage.TutorialPageKey)
        && VillageLevel >= Settings.GetSettings<MechanicsUnlockSettings>().unlockCardCollectionsNecessaryLevel;

    protected override Node CreateThing()
    {
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartOpenedCollections);
        // The middle album comes last so that it lies over its neighbours. With their middles 154
        // apart and half widths of 100 and 116, each side album is covered by about 62 before
        // turning.
        return new Node
        {
            Anchor = Anchor.Center,
            Children =
            [
                Album(Pictures.CollectionsAlbum1, Pictures.SymbolCoins, 200, x: -154, turn: 10),
                Album(Pictures.CollectionsAlbum3, Pictures.SymbolShield, 200, x: 154, turn: -10),
                Album(Pictures.CollectionsAlbum4, Pictures.IconTrophy, 232, x: 0, turn: 0),
            ],
        };
    }

    protected override async Task GoOn(LessonView view)
    {
        await view.Press(Skin.CollectionsButton.Button);
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishOpenedCollections);
    }

    /// <summary>
    /// All measures follow from the width, so an album keeps its proportions: a width of 200 gives
    /// a height of 250 and an emblem of 71.2, set 20 above the middle.
    /// </summary>
    private static Picture Album(PictureId cover, PictureId emblem, float width, float x, float turn) => new(cover)
    {
        Size = new(width, width * 1.25f), X = x, Rotation = turn,
        Children = [new Picture(emblem) { Anchor = Anchor.Center, Size = new(width * 0.356f), Y = width * 0.1f }],
    };
}

public sealed class UnlockPetTutorialPage() : UnlockPage(TutorialPageKey, Texts.TutorialPetsTitle, Texts.TutorialPetsText)
{
    public const string TutorialPageKey = "unlock_pet";

    [Inject] private readonly IPetsModel _petsModel = null!;

    // The pets' room can be explained only once a pet lives there.
    public override string? LeadsTo =>
        _petsModel.Pets.Any(static pet => pet.PetStatus.CurrentValue != PetStatus.None) ? PetTutorialPage.TutorialPageKey : null;

    /// <summary>
    /// The collections page must be over even if the village reached the level for pets long ago,
    /// so the two are taught in order.
    /// </summary>
    protected override bool IsNext =>
        IsOver(UnlockCollectionsTutorialPage.TutorialPageKey)
        && VillageLevel >= Settings.GetSettings<MechanicsUnlockSettings>().unlockPetCollectionsNecessaryLevel;

    // The pet that the player will find in the room.
    private IPet Caged => _petsModel.Pets.FirstOrDefault(static pet => pet.PetStatus.CurrentValue != PetStatus.None) ?? _petsModel.Pets[0];

    /// <summary>
    /// The cage follows the figure so that its bars lie in front of the pet. Caged falls back to
    /// the first pet, so the model must hold at least one.
    /// </summary>
    protected override Node CreateThing() => new Node
    {
        Anchor = Anchor.Center,
        Y = 10,
        Children =
        [
            new Figure(new FigureId($"pet/{Caged.ID}")) { Size = new(304, 304), Clip = "hope", Y = -20 },
            new Picture(Pictures.PetCage) { Size = new(380, 380) },
        ],
    };

    // A player who has already let a pet out of its cage is only shown the way.
    protected override Task Teach(LessonView view) => _petsModel.Pets.Any(static pet => pet.IsOpen) ? GoOn(view) : base.Teach(view);

    /// <summary>
    /// Reached after the window, or straight from Teach if a pet is already open. The skin must
    /// have its PetButton by then.
    /// </summary>
    protected override Task GoOn(LessonView view) => view.Press(Skin.Find<PetButton>()!.Button);
}

/// <summary>
/// After a second, gives a player who has signed in with Facebook the present for that. For all others the page ends then.
/// </summary>
public sealed class FacebookConnectRewardsTutorialPage() : Lesson(TutorialPageKey)
{
    public const string TutorialPageKey = "facebook_connect_rewards";

    private const float TimeToLookRound = 1;

    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;
    [Inject] private readonly Live<ICameraMovementController> _screens = null!;

    /// <summary>
    /// SpinUntilAutoSpinTutorialPage waits until this page is over, so it has to come and end for
    /// players without a present too.
    /// </summary>
    public override bool IsDue => _screens.Value.CurrentSectorName == ChunksSettings.SlotGame && IsOver(BetXTutorialPage.TutorialPageKey);

    protected override async Task Teach(LessonView view)
    {
        await view.Rest(TimeToLookRound);
        // A missing profile doesn't match either, and the page then ends without a window.
        // ReceivedConnectReward keeps the present from being offered again.
        if (_player.Profile.CurrentValue is { UserType: UserType.Facebook, ReceivedConnectReward: false })
        {
            await view.Open(new FacebookReceiveFreeRewardsWindow(new(_machine.Value, _screens.Value)));
        }
    }
}
