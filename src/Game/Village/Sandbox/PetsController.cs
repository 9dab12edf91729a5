/*
 * Puts pets into the village on show when a button asks for them. ReceiveEvent picks the pet's id,
 * its places and its time from the kind of bonus, and Call creates one pet at each place. Each pet
 * hides and is then destroyed, so nothing has to be cleared up by the caller.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Village.Raid;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Sandbox;

/// <summary>Calls the pets to where a visit needs them.</summary>
public sealed class PetsController(VillageContainer villageContainer, GameLoop loop) : IEventListener<TogglePetsEvent>
{
    private const float AttackPetStays = 1.25f;

    public void ReceiveEvent(TogglePetsEvent eventData)
    {
        if (villageContainer.Village is not { } village)
        {
            return;
        }

        switch (eventData.Type)
        {
            case PetBonus.Raid:
                // Four racoons at most, even if the village has more places for pits.
                Call("racoon", village.PitWorldTransforms.Take(4), beside: VillageRaidUIView.PetBesidePit);
                break;
            case PetBonus.Attack:
                Call("leo", village.HouseContainerViews.Select(static plot => plot.AttackPetContainer), AttackPetStays);
                break;
            // Also takes any kind that has no case above.
            default:
                Call("corgi", [village.DefencePetContainer]);
                break;
        }
    }

    // Without a time of its own, a pet stays until its action is over.
    private void Call(string id, IEnumerable<Node> places, float? stays = null, Vector2 beside = default)
    {
        foreach (var place in places)
        {
            var pet = place.Add(new RaidPetView { Position = beside });
            pet.Init(id);
            // The attack pet waits 1.25; for the others stays is null, and the time that Action
            // passes in counts.
            pet.Action(left => loop.Motions.Wait(stays ?? left, () => pet.Hide(pet.Destroy)).OwnedBy(pet));
            pet.Show();
        }
    }
}
